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
                if (team.epoch == seen) Sleep(seen);
                var run = team.epoch;
                if (run == seen) continue;
                seen = run;
                if (number == 0) LetShortRunsPass(run);
                WakeOthers(run);
                team.WorkOn(run);
                if (number == 0) AwaitNextRun(seen);
            }
        }

        /// <summary>Many runs end by themselves sooner than others could help, and would only be held up by them.</summary>
        void LetShortRunsPass(int run)
        {
            for (var wait = new SpinWait(); team.HasWork(run) && !wait.NextSpinWillYield;) wait.SpinOnce();
        }

        /// <summary>The first worker stays awake for a moment: the next run may follow at once.</summary>
        void AwaitNextRun(int seen)
        {
            for (var wait = new SpinWait(); team.epoch == seen && !wait.NextSpinWillYield;) wait.SpinOnce();
        }

        /// <summary>Waking takes its time, so each worker wakes two more while there is work left.</summary>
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
