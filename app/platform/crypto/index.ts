export { decryptFile, encryptFile } from "./fileCipher"
export { signFile, verifyFile } from "./fileSignature"
export { hashSecret } from "./hashSecret"
export { deriveKeyPair, type KeyPair, sha512 } from "./keys"
