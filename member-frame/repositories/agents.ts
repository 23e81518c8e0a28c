/*
 * Answers questions about agents. The certification and the exam details are fetched and
 * converted, while the profile and the apps are built-in values that arrive after a short pause.
 */
import { api } from '../../api/backend';
import { pause } from '../../utils/pause';
import { type AgentProfile, toAgentCertification, toExamInfo } from '../records/learning';
import { bazeloApps } from './samples/apps';
import { unwrap } from './unwrap';

const LOOKS_LOADED_MS = 220;

/**
 * Makes a built-in value a promise, so that callers await it just like a reply from the server.
 */
const soon = <T>(value: T): Promise<T> => pause(LOOKS_LOADED_MS).then(() => value);

export const agentRepository = {
  certification: async () => toAgentCertification(unwrap(await api.communityAgentCertification())),
  examInfo: async (id: number) => toExamInfo(unwrap(await api.certStatus(id))),

  /** The server keeps no profile of agents yet: every agent is one without activity. */
  profile: (): Promise<AgentProfile> => soon({ activeApps: 0, deployments: [] }),
  apps: () => soon(bazeloApps),
};
