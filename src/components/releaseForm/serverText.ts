/** The server's own words about a failure, or else `fallback`: a lost network says nothing. */
export const serverText = (failure: unknown, fallback: string) =>
  (failure as { errmsg?: string } | undefined)?.errmsg || fallback
