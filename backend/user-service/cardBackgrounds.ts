/** The ids tell the app which texts on the picture are white (src/lib/card/cardInk.ts): the dark pictures come first. */
const ids = [21, 23, 25, 16, 17, 18, 24, 26, 27, 28, 29, 30]
const pictures = [7, 8, 9, 10, 11, 12, 1, 2, 3, 4, 5, 6]

/** The backgrounds that cards can choose from. */
export const cardBackgrounds = ids.map((id, index) => ({
  id,
  url: `bucket://vrn-images/cardBg/${pictures[index]}.jpg`,
}))
