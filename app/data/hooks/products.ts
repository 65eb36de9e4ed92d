import { readHook } from "./readHook"

export const useGetProduct = readHook("getProduct")

/** No screen uses this. */
export const useGetProducts = readHook("getProducts")

export const useGetRedEnvelope = readHook("getRedEnvelope")
