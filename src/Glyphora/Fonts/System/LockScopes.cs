/*
 * Pairs entering and leaving a ReaderWriterLockSlim, so that a using statement gives the lock back
 * even when its body throws; the scope must be disposed on the thread that entered.
 */
namespace Halvane;

/// <summary>Lets a lock of many readers be held by a using statement.</summary>
static class LockScopes
{
    public readonly ref struct ReadScope(ReaderWriterLockSlim gate)
    {
        public void Dispose() => gate.ExitReadLock();
    }

    public readonly ref struct WriteScope(ReaderWriterLockSlim gate)
    {
        public void Dispose() => gate.ExitWriteLock();
    }

    public static ReadScope Reading(this ReaderWriterLockSlim gate)
    {
        gate.EnterReadLock();
        return new(gate);
    }

    public static WriteScope Writing(this ReaderWriterLockSlim gate)
    {
        gate.EnterWriteLock();
        return new(gate);
    }
}
