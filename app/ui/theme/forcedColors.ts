/**
 * Themes with high contrast remove the background colours. Spread one of these into a view that
 * would disappear, and `page.css` fills it or draws a line around it. React Native's types don't
 * include `dataSet`.
 */
export const filled = { dataSet: { filled: true } }
export const outlined = { dataSet: { outlined: true } }
