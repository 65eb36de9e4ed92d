/*
 * Checks that functions which a component obtained under one account do nothing once another
 * account is open.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { drawHook } from "@/testing/drawHook"
import { signIn } from "@/testing/localService"
import { chooseFiles, makePicture } from "@/testing/media"
import { render } from "@/testing/render"
import { api, signInForAll } from "./testSession"
import { useApi } from "./useApi"
import { useUpload } from "./useUpload"

signInForAll()

test("what a component begins in one account never happens in the next one", async () => {
  // Only the first drawing is kept, so `late` holds the functions made for the first account.
  const [late] = drawHook(() => ({
    ...useUpload("avatar", () => {}),
    getUsers: useApi("getUsers"),
    follow: useApi("followUser"),
    updateProfile: useApi("updateProfile"),
  }))
  const upload = vi.spyOn(api, "uploadFile")
  chooseFiles(new File([await makePicture()], "me.jpg", { type: "image/jpeg" }))
  late!.pick()
  const save = page.getByRole("button", { name: "Save" })
  await expect.element(save).toBeVisible()

  // The component stays mounted while the account changes, with its picture still waiting to be
  // saved.
  await api.destroySession(false)
  await api.initSession({ token: (await signIn("Ben")).token })
  await save.click()
  // The closed account shows in three ways: a rejected promise, a synchronous throw and an empty
  // list.
  await expect(late!.follow({ userId: "1" })).rejects.toThrow("canceled")
  expect(() => late!.updateProfile({ about: "I am Ann" })).toThrow("no viewer")
  expect(late!.getUsers({})[0]).toHaveLength(0)

  // A component mounted now belongs to the new account, so the same operation works again.
  render(null)
  const [updateProfile] = drawHook(() => useApi("updateProfile"))
  await updateProfile!({ about: "I am Ben" })
  expect((await api.http.getProfile()).data).toMatchObject({ name: "Ben", about: "I am Ben" })
  expect(upload).not.toHaveBeenCalled()
})
