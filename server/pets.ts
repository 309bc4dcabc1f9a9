import type { PetInfo } from '../src/api/pet.ts'
import { gathered } from './gathered.ts'
import { table } from './records.ts'

export const pets = table<PetInfo>('pet', (pet) => pet.petId)

export const petsOf = gathered(pets, (pet) => pet.userId)
