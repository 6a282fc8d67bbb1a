const SIZE = 300

/** The photos that a preview holds at once. Groups count from the tapped photo, backwards too. */
export function photoWindow<Photo>(photos: Photo[], tapped: number, group: number) {
  const start = tapped + SIZE * group
  return photos.slice(Math.max(start, 0), Math.max(start + SIZE, 0))
}
