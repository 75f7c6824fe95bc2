/** Cut behind so many characters, an emoji counting as one. */
export function cut(text: string, longest: number, left = longest) {
  const characters = [...text]
  return characters.length > longest ? `${characters.slice(0, left).join('')}...` : text
}
