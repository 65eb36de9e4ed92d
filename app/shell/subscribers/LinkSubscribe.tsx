import { useEffect } from "react"
import { Api } from "@/data/services"
import { followLinks } from "./followLinks"

/** Opens links to the client's screens, including the address of the page. */
export const LinkSubscribe = () => {
  useEffect(() => followLinks(Api.getInstance()), [])
  return null
}
