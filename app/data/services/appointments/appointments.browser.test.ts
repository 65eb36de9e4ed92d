/*
 * Runs the appointment operations with two clients, `hers` and `his`, that exchange changes
 * through a local service. `arrange` creates a chain with one client and loads it into the
 * database of the other; the tests then change it on one side and compare both. The acting client
 * is checked directly after the awaited call, the other one by polling, since changes reach it
 * later.
 */
import { expect, test, vi } from "vitest"
import { getAppointmentsSyncedKey, Storage } from "@/foundation"
import { control } from "@/testing/localService"
import { meet } from "../testSession"

const DAY = 86_400_000

/** A chain of daily appointments of a doctor and a patient, starting today. */
const arrange = async (days: number) => {
  // The order matters: the appointments are created with `hers`, and `his` can be read only after
  // the chain was fetched.
  const { hers, his, ann, ben } = await meet()
  await hers.http.updateProfile({ type: "DOCTOR" })
  // The first date is the current moment, so `arrange(2)` creates one appointment for now and one
  // for 24 hours later.
  const dates = Array.from({ length: days }, (_, day) => new Date(Date.now() + day * DAY))
  const { data } = await hers.createAppointment({
    ownerId: String(ann.id),
    title: "Meeting",
    details: "Bring your papers",
    price: 20,
    repeatType: "DAY",
    appointmentDates: dates.map((date) => date.toISOString()),
    since: dates[0]!.toISOString(),
    till: new Date(dates[0]!.getTime() + 3_600_000).toISOString(),
    invites: [{ invitedUserId: String(ben.id) }],
  })
  const ids = data!.map(({ id }) => id)
  const chainId = data![0]!.chainId!
  // `read` looks records up by id without a fallback, so it would throw for `his` if the chain
  // were not stored yet.
  await his.getAppointment({ chainId })[1]?.()
  // Returns one value per day in the order of `ids`, so the position in an expected array is the
  // number of the day.
  const read = (api: typeof hers, field: "response" | "state") =>
    ids.map((id) => {
      const appointment = api.getAppointment({ id })[0]!
      return field === "state" ? appointment.state : appointment.invites[0]!.response
    })
  return { hers, his, ann, ben, ids, chainId, read }
}

/**
 * Resolves once the card is confirmed. The payment state of the invite changes later, so callers
 * have to poll for it.
 */
const payFor = async (
  api: Awaited<ReturnType<typeof arrange>>["his"],
  appointmentInviteId: string,
) => {
  const payment = { type: "appointmentInvite" as const, appointmentInviteId }
  const { clientSecret } = await api.getClientSecret(payment)
  const ask = async (name: string, body: object) =>
    (await fetch(`/card-provider/${name}`, { method: "POST", body: JSON.stringify(body) })).json()
  const { id: paymentMethodId } = await ask("payment-methods", { number: "4242424242424242" })
  await ask("confirm", { clientSecret, paymentMethodId })
}

test("the last answer counts, even if an earlier one is slow", async () => {
  const { hers, his, ben, ids, read } = await arrange(2)
  const inviteId = his.getAppointment({ id: ids[0] })[0]!.invites[0]!.id
  const request = "POST /v1/appointments/responses"
  // Only the first answer is delayed. If both were sent at once, DECLINED would be finished first
  // and ACCEPTED would replace it 300 ms later.
  await control("fault", ben, { request, delay: 300, times: 1 })
  await Promise.all([
    his.respondToAppointmentInvite({ inviteId, response: "ACCEPTED" }),
    his.respondToAppointmentInvite({ inviteId, response: "DECLINED" }),
  ])
  // No `chainId` is passed, so the second appointment keeps its PENDING.
  const answers = ["DECLINED", "PENDING"]
  expect(read(his, "response")).toEqual(answers)
  await vi.waitFor(() => expect(read(hers, "response")).toEqual(answers))
})

test("responses and deletions also change the later appointments of a chain, except for paid ones", async () => {
  const { hers, his, ids, chainId, read } = await arrange(5)
  const inviteOf = (day: number) => his.getAppointment({ id: ids[day] })[0]!.invites[0]!

  // Day 2 of days 0 to 4 is answered with the `chainId`, so days 2, 3 and 4 change and the two
  // earlier ones stay.
  const answer = { inviteId: inviteOf(2).id, response: "ACCEPTED", chainId } as const
  await his.respondToAppointmentInvite(answer)
  const answers = ["PENDING", "PENDING", "ACCEPTED", "ACCEPTED", "ACCEPTED"]
  expect(read(his, "response")).toEqual(answers)
  await vi.waitFor(() => expect(read(hers, "response")).toEqual(answers))

  await payFor(his, inviteOf(3).id)
  await vi.waitFor(() => expect(inviteOf(3).paymentState).toBe("PAID"))
  // The deletion below selects unpaid appointments in the database of `hers`. Without this wait,
  // day 3 could still count as unpaid there and be marked as deleted.
  await vi.waitFor(() => {
    expect(hers.getAppointmentInvite({ id: inviteOf(3).id })[0]?.paymentState).toBe("PAID")
  })

  await hers.deleteAppointment({ id: ids[2]!, deleteAll: true })
  const states = ["NEW", "NEW", "DELETED", "NEW", "DELETED"]
  expect(read(hers, "state")).toEqual(states)
  await vi.waitFor(() => expect(read(his, "state")).toEqual(states))
  // Days 2 and 4 are already deleted. Without `deleteAll`, only day 0 follows, which leaves days 1
  // and 3.
  await hers.deleteAppointment({ id: ids[0]!, deleteAll: false })
  await vi.waitFor(() => expect(his.getAppointments({ chainId })[0]).toHaveLength(2))
})

test("the lists filter by day, response and payment", async () => {
  const { hers, ids, chainId } = await arrange(2)
  const early = new Date()
  early.setHours(0, 0, 0, 0)
  // Moves the first appointment to exactly midnight to test the boundary: "future" includes the
  // start of today, "past" does not.
  hers.db.write(() => {
    hers.db.getById("Appointment", ids[0]!)!.appointmentDate = early
  })
  // `filter` is spread last, so a test can replace the `chainId`. The result holds day numbers,
  // latest first.
  const list = (filter: Parameters<typeof hers.getAppointments>[0]) =>
    hers.getAppointments({ chainId, ...filter })[0]!.map(({ id }) => ids.indexOf(id))
  expect(list({})).toEqual([1, 0])
  expect(list({ dateFilter: "future" })).toEqual([1, 0])
  expect(list({ dateFilter: "past" })).toEqual([])
  // One millisecond after midnight is enough to exclude day 0.
  expect(list({ fromDate: new Date(early.getTime() + 1) })).toEqual([1])
  expect(list({ status: "ACCEPTED" })).toEqual([])
  expect(list({ status: "PENDING", paymentState: "WAITING_FOR_PAYMENT" })).toEqual([1, 0])
  expect(list({ paymentState: "PAID", conditionInvite: { paymentState: "!=" } })).toEqual([1, 0])
  expect(list({ chainId: "another" })).toEqual([])
  // The cast gets past the type check, so that the check at run time has to refuse the text before
  // it becomes part of a query.
  const broken = { paymentState: '!= "" OR id' } as never
  expect(() => list({ paymentState: "PAID", conditionInvite: broken })).toThrow()
})

test("the people of appointments are stored, so that the calendar can name them offline", async () => {
  const { his } = await arrange(1)
  his.db.emptyTable("User")
  await his.syncAppointments()
  const owners = his.getAppointments()[0]!.map(({ ownerId }) => ownerId)
  // `syncAppointments` starts fetching the people without waiting for them, so they can arrive
  // after it has resolved.
  await vi.waitFor(() =>
    expect(his.getUsers()[0]!.map(({ id }) => id)).toEqual(expect.arrayContaining(owners)),
  )
})

test("the time of the last synchronisation is stored for each account", async () => {
  const { his, ben, ids } = await arrange(1)
  const key = getAppointmentsSyncedKey(String(ben.id))
  his.db.emptyTable("Appointment")
  await his.syncAppointments()
  expect(his.getAppointment({ id: ids[0] })[0]?.id).toBe(ids[0])
  const mark = await Storage.getItem(key)
  expect(Date.now() - Date.parse(mark!)).toBeLessThan(60_000)

  // The mock throws inside the async callback of `syncAppointments`, so the caller sees a rejected
  // promise.
  const sync = vi.spyOn(his.http, "syncAppointments").mockImplementation(() => {
    throw new Error("offline")
  })
  await expect(his.syncAppointments()).rejects.toThrow("offline")
  expect(sync).toHaveBeenCalledWith(mark)
  // The mark moves only after a reply was stored. A failed request leaves it, and the next one
  // asks from the same time again.
  expect(await Storage.getItem(key)).toBe(mark)
})
