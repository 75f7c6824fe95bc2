/** A phone has a viewer of its own for documents. */
export const drawPdf = async (_url: string, _drawn: (picture: string) => void) => {}
