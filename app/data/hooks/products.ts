import { readHook } from "./readHook"

export const useGetProduct = readHook("getProduct")

export const useGetProducts = readHook("getProducts")

export const useGetRedEnvelope = readHook("getRedEnvelope")
