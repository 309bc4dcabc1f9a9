import { diary, type Entry } from '../records/diary.ts'
import { feedings, type Feeding } from '../records/feedings.ts'
import { pets as petTable, type Pet } from '../records/pets.ts'
import { timeText } from '../times.ts'
import { morePictures } from './album.ts'
import { after, between, chance, day, present, recently, shuffled } from './chance.ts'
import { bigDays, habits, type Habit } from './diary.ts'
import { idOf, userIdOf } from './ids.ts'
import { names } from './names.ts'
import { pets } from './pets.ts'

/** Creates the diary of every pet, and the records of the food that users have given to the pets. */
export function seedDiary(): void {
  for (const avatar of Object.keys(pets)) {
    const pet = petTable.get(idOf('pet', avatar))
    if (!pet) continue
    const told = [...habits.flatMap((habit) => timesOf(habit, pet).map((time, index) => routine(pet, avatar, habit, time, index))), ...weighings(pet), ...milestones(pet, avatar)]
    for (const entry of told) if (entry.recordDate >= pet.homeDate) diary.put(entry)
  }

  for (const feeding of petTable.all().flatMap(feedingsOf).sort((one, other) => one.createDate - other.createDate)) feedings.put(feeding)
}

function feedingsOf({ petId, homeDate }: Pet): Feeding[] {
  const daysAtHome = (present - new Date(homeDate).getTime() / 1000) / day
  const feeders = shuffled(names).slice(0, between(3, 16))
  return feeders.map((name) => ({ id: idOf('feeding', `${petId} ${name}`), userId: userIdOf(name), petId, grams: 100, createDate: recently(Math.min(120, daysAtHome)) }))
}

const year = 365

function timesOf({ every, pets: kinds }: Habit, pet: Pet): number[] {
  if (!kinds.some((kind) => kind === pet.petType)) return []
  const count = Math.round(year / every)
  return Array.from({ length: count }, (_, index) => present - Math.floor((index + 0.1 + chance() * 0.8) * every * day))
}

function routine(pet: Pet, avatar: string, { type, tag, titles = [[tag]], lines }: Habit, time: number, index: number): Entry {
  const [title, subTitle] = titles[index % titles.length] ?? [tag]
  const hasPictures = type === '随手记' || chance() < 0.15
  return {
    ...entry(pet, `${tag} ${index}`, time),
    type,
    tag,
    content: lines[index % lines.length] ?? '',
    imageList: hasPictures ? shuffled(morePictures(avatar, 9)).slice(0, between(1, 4)) : [],
    dataExt: JSON.stringify({ title, subTitle }),
  }
}

/** Returns a weight record for each of the last twelve months. The weight slowly approaches the pet's present weight. */
function weighings(pet: Pet): Entry[] {
  const lines = ['', '早饭前称的。', '抱着一起称，再减去我自己。', '比上个月重了一点点，它说是毛。']
  return Array.from({ length: 12 }, (_, month) => {
    const weight = Math.round((pet.weight / 1000) * (1 - month * 0.006 + (chance() - 0.5) * 0.02) * 100) / 100
    return {
      ...entry(pet, `体重 ${month}`, present - Math.floor((month * 30 + 1 + chance() * 5) * day)),
      type: '养育',
      tag: '体重',
      content: lines[month % lines.length] ?? '',
      dataExt: JSON.stringify({ title: '体重', subTitle: `${weight}kg`, weight }),
    }
  })
}

function milestones(pet: Pet, avatar: string): Entry[] {
  const home = new Date(pet.homeDate).getTime() / 1000
  return bigDays
    .filter((each) => each.pets.some((kind) => kind === pet.petType) && home + each.after * day < present - day)
    .map(({ after: days, title, line }, index) => ({
      ...entry(pet, title, home + days * day),
      type: '大事记',
      tag: '大事记',
      content: line,
      imageList: morePictures(avatar, 9).slice(index, index + 1),
      dataExt: JSON.stringify({ title }),
    }))
}

/** Returns a record with a random time, mostly in the morning or in the evening. A few records are private. */
function entry(pet: Pet, name: string, time: number): Entry {
  const date = new Date(after(time, 0.2) * 1000)
  date.setHours(chance() < 0.5 ? between(7, 10) : between(18, 22), between(0, 59), 0)
  return {
    id: idOf('diary', `${pet.petId} ${name}`),
    petId: pet.petId,
    userId: pet.userId,
    type: '随手记',
    tag: '随手记',
    recordDate: timeText(Math.min(Math.floor(date.getTime() / 1000), present - 60)),
    scope: chance() < 0.08 ? 'private' : 'public',
    content: '',
    imageList: [],
    videoList: [],
    dataExt: '{}',
  }
}
