import { getThemeValue } from "@/foundation"

/**
 * Returns a picture with a large drawing and a small one beside it. Both are two-tone drawings of
 * the icon set, which consist of a pale background and the lines above it.
 */
export const drawPicture = (large: string, small: string): string => {
  const color = String(getThemeValue("$primaryColor"))
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 268">
    <path fill="#f4f2f5" d="M0 0h320v268H0z"/>
    <path fill="#e9def0" d="M166 22c58-6 112 24 122 74s2 86-20 118-62 34-116 32-94-12-112-58 -14-86 14-120 64-41 112-46Z"/>
    <circle cx="154" cy="138" r="82" fill="#fff"/>
    <g transform="translate(96 80) scale(.453)" fill="${color}">${shapesOf(large)}</g>
    <circle cx="232" cy="200" r="36" fill="${color}"/>
    <g transform="translate(210 178) scale(.172)" fill="#fff">${shapesOf(small)}</g>
  </svg>`
  return `data:image/svg+xml,${encodeURIComponent(picture)}`
}

const shapesOf = (drawing: string) => drawing.replace(/<\/?svg[^>]*>/g, "")
