import type { ReactNode } from "react"

/** Puts `render` around its children where the condition holds. */
export const Wrapper = ({ condition, render, children }: WrapperProps) =>
  condition ? render(children) : children

export type WrapperProps = {
  condition: boolean
  render: (children: ReactNode) => ReactNode
  children?: ReactNode
}
