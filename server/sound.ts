const SAMPLES_PER_SECOND = 8000;
/** A quiet chime instead of the spoken risk disclosure. */
const NOTES_HZ = [523, 659, 784, 659, 523];

let sound: Buffer | undefined;

/** 5 seconds as a WAV file of 8-bit samples. */
export function riskDisclosureSound(): Buffer {
  sound ??= Buffer.concat([wavHeader(NOTES_HZ.length * SAMPLES_PER_SECOND), ...NOTES_HZ.map(note)]);
  return sound;
}

const note = (hertz: number) =>
  Buffer.from(
    Array.from({ length: SAMPLES_PER_SECOND }, (_, index) => {
      const time = index / SAMPLES_PER_SECOND;
      return 128 + Math.round(40 * Math.exp(-3 * time) * Math.sin(2 * Math.PI * hertz * time));
    }),
  );

function wavHeader(dataSize: number): Buffer {
  const header = Buffer.alloc(44);
  header.write('RIFF', 0);
  header.writeUInt32LE(36 + dataSize, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16); // size of the format part
  header.writeUInt16LE(1, 20); // plain samples
  header.writeUInt16LE(1, 22); // one channel
  header.writeUInt32LE(SAMPLES_PER_SECOND, 24);
  header.writeUInt32LE(SAMPLES_PER_SECOND, 28);
  header.writeUInt16LE(1, 32);
  header.writeUInt16LE(8, 34);
  header.write('data', 36);
  header.writeUInt32LE(dataSize, 40);
  return header;
}
