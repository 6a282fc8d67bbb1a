declare module 'ali-oss' {
  export default class {
    constructor(options: {
      region: string
      bucket: string
      accessKeyId: string
      accessKeySecret: string
      stsToken: string
      /** Use HTTPS. */
      secure: boolean
    })

    multipartUpload(
      key: string,
      file: File,
      options: { progress?: (fraction: number) => void; partSize?: number },
    ): Promise<unknown>
  }
}
