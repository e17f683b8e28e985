import type { Sql } from '@/device/localSql';

/**
 * Cached answers (`synced` 1) and requests that wait for the next sync (`synced` 0) share one table. The order
 * of `id` is the order of the queue. `requestKey` lets the server recognise a change that it has already taken.
 */
const requests = [
  `CREATE TABLE IF NOT EXISTS Requests (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP,
    userAccessId TEXT NOT NULL,
    type TEXT,
    url TEXT NOT NULL,
    query TEXT,
    params TEXT,
    response TEXT,
    synced INTEGER NOT NULL DEFAULT 0,
    requestKey TEXT,
    refusal TEXT,
    told INTEGER NOT NULL DEFAULT 0
  )`,
  `CREATE UNIQUE INDEX IF NOT EXISTS RequestsAnswer
    ON Requests (userAccessId, url, ifnull(params, '')) WHERE synced = 1`,
  `CREATE INDEX IF NOT EXISTS RequestsQueue ON Requests (userAccessId, id) WHERE synced = 0`,
];

/**
 * What went wrong with a queued request or the upload of a local row, by its key. A refusal that the user hasn't
 * seen yet isn't carried over: its row is simply tried again.
 */
const sendFailures = [
  `CREATE TABLE SendFailures (
    requestKey TEXT PRIMARY KEY,
    userAccessId TEXT NOT NULL,
    description TEXT,
    reason TEXT NOT NULL,
    failedSyncs INTEGER NOT NULL DEFAULT 0,
    wasUnclear INTEGER NOT NULL DEFAULT 0,
    isSetAside INTEGER NOT NULL DEFAULT 0,
    told INTEGER NOT NULL DEFAULT 0
  )`,
  `INSERT OR IGNORE INTO SendFailures (requestKey, userAccessId, reason, isSetAside, told)
    SELECT requestKey, userAccessId, refusal, 1, 1 FROM Requests WHERE synced = 0 AND told = 1`,
  'ALTER TABLE Requests DROP COLUMN refusal',
  'ALTER TABLE Requests DROP COLUMN told',
];

/** `answerId` is a row of `Requests`. A fresh answer is a new row, so that older changes are never applied to it. */
const takenChanges = [
  'CREATE TABLE TakenChanges (id INTEGER PRIMARY KEY AUTOINCREMENT, answerId INTEGER NOT NULL, change TEXT NOT NULL)',
];

const edits = `edits TEXT NOT NULL DEFAULT '{}'`;

/**
 * The statement for a step that adds a table of `LocalRows`. Write its columns out in the step: taken from the
 * `LocalTable`, they would change a step that has shipped.
 */
export function createLocalTable(name: string, id: string, columns: readonly string[]): string {
  return createEarlyTable(name, id, [edits, ...columns]);
}

/** As the tables were made that got their column `edits` later. */
function createEarlyTable(name: string, id: string, columns: readonly string[]): string {
  return `CREATE TABLE ${name} (${id} INTEGER PRIMARY KEY AUTOINCREMENT, ownerAccessId TEXT NOT NULL,
    requestKey TEXT NOT NULL, serverId TEXT, revision INTEGER NOT NULL DEFAULT 0,
    wasSent INTEGER NOT NULL DEFAULT 0, toDelete INTEGER NOT NULL DEFAULT 0, ${columns.join(', ')})`;
}

/** What uploaded rows have become. Local ids are never used twice within a table. */
const serverIds = [
  `CREATE TABLE ServerIds (
    tableName TEXT NOT NULL,
    localId INTEGER NOT NULL,
    serverId TEXT NOT NULL,
    timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP,
    PRIMARY KEY (tableName, localId)
  )`,
  'CREATE INDEX ServerIdsAge ON ServerIds (timestamp)',
];

const timestamp = 'timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP';

const tickets = [
  createEarlyTable('Tickets', 'id', [timestamp, 'data TEXT']),
  createEarlyTable('TicketHistory', 'id', [timestamp, 'ticketId TEXT', 'localTicketId INTEGER', 'data TEXT']),
  createEarlyTable('TicketImage', 'localImageId', ['localHistoryId INTEGER', 'historyId TEXT', 'name TEXT']),
];

const inspections = [
  createEarlyTable('InspectionHistory', 'id', [
    'inspectionId TEXT',
    'userId TEXT',
    'userAccessId TEXT',
    'historyType TEXT',
    'comment TEXT',
    'date INTEGER',
  ]),
  createEarlyTable('InspectionImage', 'localImageId', [
    'localHistoryId INTEGER',
    'historyId TEXT',
    'name TEXT',
  ]),
  createEarlyTable('InspectionSignature', 'id', [
    'inspectionId TEXT',
    'inspectorName TEXT',
    'inspectorTime INTEGER',
    'cleanerName TEXT',
    'cleanerTime INTEGER',
    'customerName TEXT',
    'customerTime INTEGER',
  ]),
  createEarlyTable('InspectionInspect', 'id', [
    'inspectionId TEXT',
    'name TEXT',
    'inspectionAreaId TEXT',
    'areaScore INTEGER',
    'isDeficient INTEGER DEFAULT 0',
  ]),
  createEarlyTable('InspectionInspectToItem', 'id', [
    'localInspectId INTEGER',
    'inspectId TEXT',
    'itemId TEXT',
    'comment TEXT',
    'ratingsId TEXT',
    'ratingLevelsId TEXT',
  ]),
  createEarlyTable('InspectionInspectImage', 'id', [
    'inspectToItemId TEXT',
    'localInspectToItemId INTEGER',
    'name TEXT',
  ]),
  createEarlyTable('InspectionTicket', 'id', [
    'inspectionId TEXT',
    'userId TEXT',
    'userAccessId TEXT',
    'date INTEGER',
  ]),
  // An inspection has thousands of rated items, and each of its inspects looks for its own.
  'CREATE INDEX InspectionInspectToItemParent ON InspectionInspectToItem (localInspectId)',
  'CREATE INDEX InspectionInspectImageParent ON InspectionInspectImage (localInspectToItemId)',
];

const checklists = [
  createEarlyTable('ChecklistImagesToChecklistArea', 'localImageId', ['checklistAreaId TEXT', 'name TEXT']),
];

/** All that a row was changed in counts as edited last, as it did before the edits were told apart. */
const editedFields = (names: readonly string[]) =>
  `json_object(${names.map((name) => `'${name}', json_array(revision, requestKey || '.' || revision)`).join()})`;

const editsOfRows = [
  ...[
    'Tickets',
    'TicketHistory',
    'TicketImage',
    'InspectionHistory',
    'InspectionImage',
    'InspectionSignature',
    'InspectionInspect',
    'InspectionInspectToItem',
    'InspectionInspectImage',
    'InspectionTicket',
    'ChecklistImagesToChecklistArea',
  ].map((table) => `ALTER TABLE ${table} ADD COLUMN ${edits}`),
  // Tickets noted them in their record, each with the key under which it may have gone out.
  `UPDATE Tickets SET
    edits = (SELECT json_group_object(value, json_array(revision, ifnull(
        (SELECT atom FROM json_each(data, '$.changeKeys') AS keys WHERE keys.key = fields.value),
        requestKey || '.' || revision))) FROM json_each(data, '$.changedFields') AS fields),
    data = json_remove(data, '$.changedFields', '$.changeKeys')
    WHERE json_type(data, '$.changedFields') = 'array'`,
  `UPDATE InspectionInspect SET edits = ${editedFields(['name', 'areaScore', 'isDeficient'])} WHERE revision`,
  `UPDATE InspectionInspectToItem SET edits = ${editedFields(['comment', 'ratingLevelsId'])} WHERE revision`,
];

/** The server takes a save for a partial one only when its body names the record, as its URL does. */
const idsOfSaves = [
  `UPDATE Requests SET params = json_insert(params,
      iif(url LIKE '%/Janitorial/Report/%', '$.reportid', '$.id'), replace(url, rtrim(url, '0123456789'), ''))
    WHERE synced = 0 AND type = 'SAVE' AND url GLOB '*[0-9]' AND rtrim(url, '0123456789') LIKE '%/'
      AND json_valid(params)`,
];

/**
 * Writes were noted once for each cached answer that they concern, a million times on some phones. Now each is noted once,
 * under the number of its first note, and an answer has those before the first that was noted for it.
 */
const changesOnce = [
  'ALTER TABLE Requests ADD COLUMN upTo INTEGER NOT NULL DEFAULT 0',
  'ALTER TABLE TakenChanges RENAME TO AnswerChanges',
  'CREATE TABLE TakenChanges (id INTEGER PRIMARY KEY, userAccessId TEXT NOT NULL, url TEXT NOT NULL, change TEXT NOT NULL)',
  'DELETE FROM AnswerChanges WHERE NOT EXISTS (SELECT 1 FROM Requests WHERE Requests.id = answerId)',
  // The notes of a write follow each other, but for a few that came later.
  `CREATE TABLE Writes AS SELECT note.id, note.answerId, userAccessId, note.change,
      min(note.id) OVER (PARTITION BY userAccessId, note.change ->> 'key') AS number
    FROM AnswerChanges AS note JOIN Requests ON Requests.id = note.answerId
      LEFT JOIN AnswerChanges AS previous ON previous.id = note.id - 1
    WHERE previous.change IS NOT note.change`,
  'CREATE INDEX WritesInOrder ON Writes (id, number)',
  `INSERT INTO TakenChanges SELECT id, userAccessId, change ->> 'table', change FROM Writes WHERE id = number`,
  // Where only one answer has got a new row, it stays the only one.
  `UPDATE TakenChanges SET change = json_set(TakenChanges.change, '$.onlyIn',
      json_object('url', answer.url, 'body', params, 'lacksId', Writes.change ->> 'lacksId'))
    FROM Writes JOIN Requests AS answer ON answer.id = answerId
    WHERE number = TakenChanges.id AND (Writes.change ->> 'lacksId' OR Writes.change ->> 'kind' IN ('create', 'action')
        AND (answer.url LIKE '%/getInspectItemsByInspectionId' OR answer.url LIKE '%/getImagesByInspectionId'))
      AND NOT EXISTS (SELECT 1 FROM AnswerChanges AS next WHERE next.id = Writes.id + 1 AND next.change = Writes.change)`,
  'UPDATE Requests SET upTo = (SELECT ifnull(max(id), 0) FROM TakenChanges) WHERE synced = 1',
  `UPDATE Requests SET upTo = (SELECT number - 1 FROM Writes WHERE Writes.id <= first ORDER BY Writes.id DESC LIMIT 1)
    FROM (SELECT answerId, min(id) AS first FROM AnswerChanges GROUP BY answerId) WHERE Requests.id = answerId`,
  'DROP TABLE Writes',
  'DROP TABLE AnswerChanges',
  'CREATE INDEX TakenChangesOfTable ON TakenChanges (userAccessId, url)',
  `CREATE INDEX TakenChangesLackingIds ON TakenChanges (userAccessId) WHERE change ->> '$.onlyIn.lacksId'`,
  'CREATE INDEX RequestsUpTo ON Requests (upTo) WHERE synced = 1',
];

/**
 * The steps from an empty file to today's tables. A file's version is the number of steps it has had, so a step
 * that has shipped is never changed: add one at the end. The first also meets files from before there were versions.
 */
export const schemaSteps: readonly (readonly string[])[] = [
  requests,
  sendFailures,
  takenChanges,
  serverIds,
  tickets,
  inspections,
  checklists,
  ['ALTER TABLE InspectionInspect ADD COLUMN firstName TEXT'],
  ['ALTER TABLE Requests ADD COLUMN recordName TEXT'],
  [
    `CREATE TABLE TaskFrequencies (userAccessId TEXT NOT NULL, bidId TEXT NOT NULL, frequencyId TEXT NOT NULL,
      PRIMARY KEY (userAccessId, bidId))`,
  ],
  [
    `CREATE TABLE UnsavedRatings (ownerAccessId TEXT, inspectionId TEXT, drafts TEXT NOT NULL,
      PRIMARY KEY (ownerAccessId, inspectionId))`,
    'ALTER TABLE InspectionInspect DROP COLUMN firstName',
  ],
  ['ALTER TABLE InspectionTicket ADD COLUMN formerTicketId TEXT'],
  editsOfRows,
  [
    'ALTER TABLE Requests ADD COLUMN subject TEXT',
    'ALTER TABLE Requests ADD COLUMN wasSent INTEGER NOT NULL DEFAULT 0',
  ],
  ['ALTER TABLE Requests ADD COLUMN rest TEXT'],
  idsOfSaves,
  [createLocalTable('MeasuredBids', 'id', ['bidId TEXT'])],
  [
    `CREATE TABLE OutdatedScores (ownerAccessId TEXT, inspectionId TEXT, inspectId TEXT,
      PRIMARY KEY (ownerAccessId, inspectionId, inspectId))`,
  ],
  [
    `CREATE TABLE MovedBids (userAccessId TEXT NOT NULL, bidId TEXT NOT NULL, former TEXT NOT NULL,
      PRIMARY KEY (userAccessId, bidId))`,
  ],
  changesOnce,
];

/** Call it in a transaction, so that a file has either all of a new version or nothing of it. */
export async function migrate(sql: Sql, steps = schemaSteps): Promise<void> {
  const { rows } = await sql.execute<{ user_version: number }>('PRAGMA user_version');
  const due = steps.slice(rows[0].user_version);
  if (!due.length) return;
  for (const statement of due.flat()) await sql.execute(statement);
  await sql.execute(`PRAGMA user_version = ${steps.length}`);
}
