/**
 * Writes every character of a name as a quarter-second sine note that fades out, stored as 16-bit
 * mono samples behind a 44-byte header.
 */
const RATE = 8000

/** A short tune in place of a recorded voice, as a WAV file. */
export const soundOfVoice = (name: string): Buffer => {
  // The remainder, 0 to 12, counts semitones above 220 Hz: "a" is 97, leaves 6 and gives about 311
  // Hz.
  const notes = [...name].map((letter) => 220 * 2 ** ((letter.charCodeAt(0) % 13) / 12))
  const noteLength = RATE / 4
  const samples = Buffer.alloc(notes.length * noteLength * 2)
  for (let index = 0; index < samples.length / 2; index += 1) {
    const time = index % noteLength
    const tone = Math.sin((index * 2 * Math.PI * notes[Math.floor(index / noteLength)]!) / RATE)
    samples.writeInt16LE(Math.round(tone * 9000 * Math.exp((-4 * time) / noteLength)), index * 2)
  }
  const header = Buffer.alloc(44)
  header.write("RIFF", 0)
  // Counts the bytes after this field: 44 minus the first 8, plus the samples.
  header.writeUInt32LE(36 + samples.length, 4)
  header.write("WAVEfmt ", 8)
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20)
  header.writeUInt16LE(1, 22)
  header.writeUInt32LE(RATE, 24)
  header.writeUInt32LE(RATE * 2, 28)
  header.writeUInt16LE(2, 32)
  header.writeUInt16LE(16, 34)
  header.write("data", 36)
  header.writeUInt32LE(samples.length, 40)
  return Buffer.concat([header, samples])
}
