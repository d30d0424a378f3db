namespace Halvane;

sealed partial class WorkerTeam
{
    sealed class Worker
    {
        readonly WorkerTeam team;
        readonly int number;
        readonly Thread thread;
        readonly AutoResetEvent wake = new(false);
        volatile bool sleeping;

        internal Worker(WorkerTeam team, int number)
        {
            this.team = team;
            this.number = number;
            thread = new Thread(Run) { Name = $"HalvaneWorker_{number}", IsBackground = true };
            thread.Start();
        }

        internal void Wake()
        {
            if (sleeping) wake.Set();
        }

        internal void Join()
        {
            wake.Set();
            thread.Join();
            wake.Dispose();
        }

        void Run()
        {
            var seen = 0;
            while (!team.ended)
            {
                var wait = new SpinWait();
                while (team.epoch == seen && !team.ended)
                {
                    if (wait.NextSpinWillYield)
                    {
                        Sleep(seen);
                        break;
                    }
                    wait.SpinOnce();
                }
                var run = team.epoch;
                if (run != seen)
                {
                    WakeOthers(run);
                    team.WorkOn(run);
                }
                seen = run;
            }
        }

        /// <summary>
        /// Waking costs more than a short item: whoever starts a run wakes one worker, and each wakes two more while there is work left.
        /// </summary>
        void WakeOthers(int run)
        {
            if (team.workers is not { } others) return;
            for (var next = 2 * number + 1; next <= 2 * number + 2 && next < others.Length && team.HasWork(run); next++) others[next].Wake();
        }

        void Sleep(int seen)
        {
            sleeping = true;
            Interlocked.MemoryBarrier();
            if (team.epoch == seen && !team.ended) wake.WaitOne();
            sleeping = false;
        }
    }
}
