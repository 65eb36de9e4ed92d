/*
 * Fetches what has changed since an earlier time, saves it, and only then stores the time at which
 * the fetch began. A failed request thus leaves the old time in place, and the next call asks for
 * the same span again.
 */
import type { HttpClient, MessageSuggest, Patient, RecordValues } from "@/data/protocol"
import { STORAGE_KEY_MSG_SUGGEST_SYNCED, STORAGE_KEY_PATIENTS_SYNCED, Storage } from "@/foundation"
import type { Results } from "@/platform/database"
import { getServiceTime, type HttpResponse } from "@/platform/http"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { storeReply } from "../storeReply"

/**
 * In this format, text order is also time order, so this sorts before any later time.
 */
const BEGINNING = new Date(0).toISOString()

/**
 * Patients and suggested messages of the medical edition. The time of the last fetch is stored per
 * device, not per account, so an account without records fetches all of them.
 */
export class MedicalRecords {
  async syncSuggestedMessages(this: Api): Promise<HttpResponse> {
    const { db } = this
    // Taken before the request, so that records changed while it runs are included next time.
    const started = getServiceTime().toISOString()
    const latest = await Storage.getItem(STORAGE_KEY_MSG_SUGGEST_SYNCED)
    const isNew = !db.getCollection("MessageSuggest").length
    // An empty table outweighs the stored time.
    const modified = isNew ? BEGINNING : (latest ?? BEGINNING)
    const reply = await this.http.syncSuggestedMessages({ modified })
    db.saveAll("MessageSuggest", reply.data as RecordValues<MessageSuggest>[])
    await Storage.setItem(STORAGE_KEY_MSG_SUGGEST_SYNCED, started)
    return reply
  }

  async syncPatients(this: Api): Promise<HttpResponse> {
    const { db } = this
    const started = getServiceTime().toISOString()
    const latest = await Storage.getItem(STORAGE_KEY_PATIENTS_SYNCED)
    const newest = db.getCollection("Patient").max("modified")?.toISOString()
    // The earlier time wins: with a last fetch at 10:00 and the newest record from 09:00, it asks
    // from 09:00. Without records, `newest` is missing and everything is fetched.
    const modified = [latest ?? BEGINNING, newest ?? BEGINNING].toSorted()[0]
    const reply = await this.http.syncPatients({ modified })
    db.saveAll("Patient", reply.data?.content ?? [])
    await Storage.setItem(STORAGE_KEY_PATIENTS_SYNCED, started)
    return reply
  }

  /** No screen uses this. */
  getPatients(this: Api): ReaderPair<Results<Patient>> {
    return [this.db.getCollection("Patient")]
  }

  getPatient(this: Api, id: string): ReaderPair<Patient, ReturnType<HttpClient["getPatient"]>> {
    const { db } = this
    // Nothing is requested until the caller runs this function.
    const fetch = () =>
      storeReply(this.http.getPatient(id), ({ data }) => db.safeSave("Patient", data))
    return [db.getById("Patient", id), fetch]
  }
}
