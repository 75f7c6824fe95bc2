/** A file that comes with the demo world, as `goods/1.jpg`. */
export const demoFile = (name: string) => `bucket://demo/${name}`
export const photo = (name: string) => demoFile(`photos/${name}.jpg`)
export const cover = (number: number) => demoFile(`covers/${number}.jpg`)
