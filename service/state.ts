import { randomInt } from 'node:crypto'
import type { VersionInfo } from '@/api/account/auth'
import type { Identity } from '@/api/account/identity'
import type { ComputerTicket } from './areas/account/computerSignInRoutes'
import type { Preferences } from './areas/preferences/routes'
import type { KeptExport } from './areas/exports/routes'
import type { EssayHomework } from './areas/essays/homeworkRoutes'
import type { UsedGradings } from './school/quota'
import { currentVersions } from './areas/account/versionRoutes'
import type { SchoolClass } from './school/classes'
import type { Clock } from './core/clock'
import { createEssays, type Essays } from './areas/essays/records'
import type { MonitoringReport } from './core/monitoring'
import type { OwnQuestions } from './areas/questions/records'
import { seeds } from './seeds'
import { createStorage, type Storage } from './core/storage'
import type { ClassTask } from './areas/tasks/classTasks'
import { createWorks, type SmartWorks, type WordWorks } from './school/works/exercises'

export interface Teacher {
  id: string
  phone: string
  nickName: string
  /** Salt and hash, see accounts/passwords.ts; empty until the teacher sets one. */
  password: string
  wechat?: { openId: string; unionId: string }
  appleId?: string
  identity?: Identity
}

export interface Session {
  teacherId: string
  expireTime: number
  /** The installation that push messages go to; empty when it did not tell. */
  cid: string
  /** The teacher has just proven the account's phone number, and may change it until then. */
  phoneProvenUntil?: number
}

export interface SmsCode {
  code: string
  expireTime: number
  wrongTries: number
}

export interface State {
  teachers: Map<string, Teacher>
  /** By token. */
  sessions: Map<string, Session>
  /** By phone number. */
  smsCodes: Map<string, SmsCode>
  /** By phone number: when codes were asked for lately. */
  smsRequests: Map<string, number[]>
  usedWeChatCodes: Set<string>
  /** WeChat identities proven by a code, waiting for a phone number: openId to unionId. */
  provenWeChatIds: Map<string, string>
  computerTickets: Map<string, ComputerTicket>
  /** Whether the home page announces the maker's activities, which then cover it at first. */
  announcesActivities: boolean
  storage: Storage
  /** By the teacher's id. */
  preferences: Map<string, Preferences>
  usedGradings: UsedGradings
  essays: Essays
  wordWorks: WordWorks
  smartWorks: SmartWorks
  questions: OwnQuestions
  classes: Map<string, SchoolClass>
  homework: Map<string, EssayHomework>
  tasks: Map<string, ClassTask>
  exports: Map<string, KeptExport>
  versions: VersionInfo
  /** What the app reported to monitoring, the latest last. */
  monitoringReports: MonitoringReport[]
  /** Ids are texts of 19 digits, too long for a number. They grow, and nobody can guess the next. */
  newId(): string
}

/** Everything the service knows lives here, in memory, and starts from a named seed. */
export function createState(seed: string, clock: Clock): State {
  const fill = seeds[seed]
  if (!fill) throw new Error(`No seed "${seed}"; there are: ${Object.keys(seeds).join(', ')}`)

  let lastId = 1_910_000_000_000_000_000n
  const state: State = {
    teachers: new Map(),
    sessions: new Map(),
    smsCodes: new Map(),
    smsRequests: new Map(),
    usedWeChatCodes: new Set(),
    provenWeChatIds: new Map(),
    computerTickets: new Map(),
    announcesActivities: false,
    storage: createStorage(),
    preferences: new Map(),
    usedGradings: new Map(),
    essays: createEssays(),
    wordWorks: createWorks(),
    smartWorks: createWorks(),
    questions: new Map(),
    classes: new Map(),
    homework: new Map(),
    tasks: new Map(),
    exports: new Map(),
    versions: structuredClone(currentVersions),
    monitoringReports: [],
    newId: () => String((lastId += BigInt(randomInt(1, 1e12)))),
  }
  fill(state, clock)
  return state
}
