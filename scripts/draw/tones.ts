/** A set of matching colours for one picture. */
export interface Tone {
  wall: string
  floor: string
  cloth: string
  accent: string
  leaf: string
}

export const tones: [Tone, ...Tone[]] = [
  { wall: '#f6e3cf', floor: '#dcb48c', cloth: '#7fb0a6', accent: '#ee8e72', leaf: '#7da67a' },
  { wall: '#d8e5de', floor: '#c9a482', cloth: '#f0b27a', accent: '#e4776b', leaf: '#6f9f83' },
  { wall: '#dfe4f1', floor: '#bfa08c', cloth: '#f2c6c2', accent: '#6e8fc4', leaf: '#86ab86' },
  { wall: '#f3d9d3', floor: '#d3a789', cloth: '#8aa7c7', accent: '#f0b44c', leaf: '#80a57c' },
  { wall: '#f7ebc9', floor: '#cfa476', cloth: '#e48b6a', accent: '#5d9c98', leaf: '#7fa968' },
  { wall: '#cfe3e6', floor: '#d9bc98', cloth: '#f4cf7c', accent: '#ef8a7d', leaf: '#669a86' },
  { wall: '#e5dcec', floor: '#c7a593', cloth: '#f3b9a0', accent: '#8d7fc0', leaf: '#86aa8e' },
  { wall: '#dbe6c9', floor: '#cda67c', cloth: '#f5e2c0', accent: '#e0805c', leaf: '#6a9a6c' },
]
