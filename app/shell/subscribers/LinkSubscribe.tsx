import { useEffect } from "react"
import { Api } from "@/data/services"
import { followLinks } from "./followLinks"

/** Opens the links that lead into the client, the address of the page among them. */
export const LinkSubscribe = () => {
  useEffect(() => followLinks(Api.getInstance()), [])
  return null
}
