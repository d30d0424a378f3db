/*
 * Rebuilds the tree of zones from the flat list of events that one thread recorded. Grow replays
 * them with a stack and sums the calls in the nodes; only then can Finish work out self times.
 * Finish also takes the overhead off the totals, so it must run just once for a tree.
 */
using System.Text.Json.Serialization;

namespace Halvane;

public sealed partial class ProfCapture
{
    /// <summary>What one thread did.</summary>
    public sealed class ThreadTree
    {
        public ThreadTree() { }

        internal ThreadTree(ProfThreadLog log, double overhead)
        {
            ThreadId = log.thread.ManagedThreadId;
            ThreadName = log.name;
            for (var id = 0; id < log.Counters.Length; id++)
                if (log.Counters[id] != 0) Counters.Add(new(ProfRegistry.Name(id), log.Counters[id]));
            Grow(log);
            Root.Finish(overhead);
        }

        [JsonRequired]
        public int ThreadId { get; init; }
        [JsonRequired]
        public string ThreadName { get; init; } = "";
        public List<Counter> Counters { get; init; } = [];

        /// <summary>Stands for the thread itself; its children hold the data.</summary>
        [JsonRequired]
        public Node Root { get; init; } = new("<root>");

        void Grow(ProfThreadLog log)
        {
            // Zones entered and not yet left. An End that finds it empty, as from a zone entered
            // before the capture, is skipped.
            var open = new Stack<(Node Node, ProfEv Begin)>();
            for (var i = 0; i < log.Count; i++)
            {
                var ev = log[i];
                // Equal names under one parent share a node: A, End, A, End gives one A with 2
                // calls.
                if (ev.Id != ProfEv.End) open.Push(((open.Count > 0 ? open.Peek().Node : Root).Child(ProfRegistry.Name(ev.Id)), ev));
                else if (open.TryPop(out var zone)) zone.Node.Add(zone.Begin, ev, complete: true);
            }
            // Zones that the end of the capture cut off.
            while (open.TryPop(out var zone)) zone.Node.Add(zone.Begin, log[log.Count - 1], complete: false);
        }
    }
}
