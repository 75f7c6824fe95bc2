/** Where a shared piece is shown by itself, with sample data. */
export const tryout = (name: string) => `#/tryouts/page?try=${name}`
