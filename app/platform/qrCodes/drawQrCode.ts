import { encodeQR } from "qr"

/** Side of the logo compared to the code. A larger one makes some codes unreadable. */
const LOGO = 0.2

/**
 * Draws the text as a QR code, black on white with the logo in its middle. Resolves to a `data:`
 * address of a PNG picture. Rejects if the text is too long.
 *
 * @param side of the picture, in pixels
 * @param margin the white border that cameras need around a code, in pixels
 */
export const drawQrCode = async (
  text: string,
  { side, margin, logo }: { side: number; margin: number; logo: string },
): Promise<string> => {
  // The encoder always adds a border, which is cut off here.
  const rows = encodeQR(text, "raw", { ecc: "quartile", border: 1 }).slice(1, -1)
  const canvas = document.createElement("canvas")
  canvas.width = side
  canvas.height = side
  const context = canvas.getContext("2d")!
  context.fillStyle = "#fff"
  context.fillRect(0, 0, side, side)

  // Whole pixels keep the edges sharp.
  const dot = Math.floor((side - 2 * margin) / rows.length)
  const start = Math.floor((side - dot * rows.length) / 2)
  context.fillStyle = "#000"
  for (const [y, row] of rows.entries()) {
    for (const [x, isDark] of row.slice(1, -1).entries()) {
      if (isDark) context.fillRect(start + x * dot, start + y * dot, dot, dot)
    }
  }

  const size = dot * rows.length * LOGO
  const corner = (side - size) / 2
  context.fillStyle = "#fff"
  context.fillRect(corner - dot, corner - dot, size + 2 * dot, size + 2 * dot)
  context.drawImage(await loadImage(logo), corner, corner, size, size)
  return canvas.toDataURL("image/png")
}

const loadImage = async (address: string): Promise<HTMLImageElement> => {
  const image = new Image()
  image.src = address
  await image.decode()
  return image
}
