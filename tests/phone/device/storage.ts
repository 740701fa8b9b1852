import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import { expoModules, later, silent } from './modules';

/** The data that stays on the device when the app ends. */
export class Storage {
  readonly secrets = new Map<string, string>();
  private databases = new Map<string, DatabaseSync>();
  /** The phone has no room left, not even for a table. */
  isFull = false;

  open(path: string): DatabaseSync {
    const database = this.databases.get(path) ?? new DatabaseSync(':memory:');
    this.databases.set(path, database);
    if (this.isFull) database.exec('PRAGMA max_page_count = 1');
    return database;
  }

  /** iOS keeps the secrets of an app that was removed. */
  removeApp(): void {
    this.databases.clear();
    this.isFull = false;
  }
}

type Values = Record<string, SQLInputValue>;

class Statement {
  private statement!: StatementSync;
  private columns: string[] = [];
  private rows: unknown[] = [];

  prepare(database: DatabaseSync, source: string) {
    this.statement = database.prepare(source);
    this.statement.setReturnArrays(true);
    this.columns = this.statement.columns().map(({ name }) => name);
  }

  runSync(_database: unknown, parameters: Values, blobs: Values) {
    const values = Object.values({ ...parameters, ...blobs });
    if (this.columns.length === 0) {
      const { lastInsertRowid, changes } = this.statement.run(...values);
      const lastInsertRowId = Number(lastInsertRowid);
      return { lastInsertRowId, changes: Number(changes), firstRowValues: [] };
    }
    this.rows = this.statement.all(...values);
    return { lastInsertRowId: 0, changes: 0, firstRowValues: this.rows.shift() ?? [] };
  }

  async runAsync(...run: Parameters<Statement['runSync']>) {
    await later();
    return this.runSync(...run);
  }

  stepSync = () => this.rows.shift() ?? null;
  stepAsync = async () => this.stepSync();
  getAllSync = () => this.rows.splice(0);
  getAllAsync = async () => this.getAllSync();
  getColumnNamesSync = () => this.columns;
  getColumnNamesAsync = async () => this.columns;
  resetSync() {}
  async resetAsync() {}
  finalizeSync() {}
  async finalizeAsync() {}
}

export function connectStorage(storage: Storage): void {
  const { secrets } = storage;

  class Database {
    private readonly database: DatabaseSync;

    constructor(path: string) {
      this.database = storage.open(path);
    }
    initSync() {}
    async initAsync() {}
    closeSync() {}
    async closeAsync() {}
    isInTransactionAsync = async () => this.database.isTransaction;
    execSync = (source: string) => this.database.exec(source);
    async execAsync(source: string) {
      await later();
      this.database.exec(source);
    }
    prepareSync = (to: Statement, source: string) => to.prepare(this.database, source);
    prepareAsync = async (to: Statement, source: string) => to.prepare(this.database, source);
  }

  expoModules.ExpoSQLite = {
    ...silent,
    defaultDatabaseDirectory: '/data',
    NativeDatabase: Database,
    NativeStatement: Statement,
    ensureDatabasePathExistsSync() {},
    ensureDatabasePathExistsAsync: async () => {},
  };
  expoModules.ExpoSecureStore = {
    getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
    async setValueWithKeyAsync(value: string, key: string) {
      // Android has them in a file of the app, an iPhone in one of its own.
      if (storage.isFull && process.env.EXPO_OS === 'android')
        throw new Error('Could not write a value to SecureStore');
      secrets.set(key, value);
    },
    deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
  };
}
