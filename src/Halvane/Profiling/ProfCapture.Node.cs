using System.Text.Json.Serialization;

namespace Halvane;

public sealed partial class ProfCapture
{
    /// <summary>A zone at one place of the tree: the same zone inside another one is another node.</summary>
    public sealed class Node(string name)
    {
        public string Name { get; init; } = name;
        [JsonRequired]
        public long Calls { get; set; }
        [JsonRequired]
        public long TotalTicks { get; set; }
        /// <summary>Without the zones inside.</summary>
        [JsonRequired]
        public long SelfTicks { get; set; }
        [JsonRequired]
        public long TotalBytes { get; set; }
        [JsonRequired]
        public long SelfBytes { get; set; }
        /// <summary>What the first call alone took: it often pays for all.</summary>
        public long FirstBytes { get; set; }
        /// <summary>The slowest first.</summary>
        [JsonRequired]
        public List<Node> Children { get; init; } = [];

        public double TotalMs(double ticksPerMs) => TotalTicks / ticksPerMs;
        public double SelfMs(double ticksPerMs) => SelfTicks / ticksPerMs;

        internal Node Child(string name)
        {
            if (Children.Find(child => child.Name == name) is { } known) return known;
            var child = new Node(name);
            Children.Add(child);
            return child;
        }

        internal void Add(in ProfEv begin, in ProfEv end, bool complete)
        {
            var bytes = Math.Max(end.Bytes - begin.Bytes, 0);
            if (complete && Calls == 0) FirstBytes = bytes;
            Calls++;
            TotalTicks += end.Ticks - begin.Ticks;
            TotalBytes += bytes;
        }

        /// <summary>Works out what the zone did itself, takes off what measuring cost, and returns all calls here and below.</summary>
        internal long Finish(double overhead)
        {
            var inside = Children.Sum(child => child.TotalTicks);
            var directCalls = Children.Sum(child => child.Calls);
            SelfBytes = Math.Max(TotalBytes - Children.Sum(child => child.TotalBytes), 0);
            var callsBelow = Children.Sum(child => child.Finish(overhead));

            var self = Math.Max(TotalTicks - inside - (long)(directCalls * overhead), 0);
            TotalTicks = Math.Max(TotalTicks - (long)(callsBelow * overhead), 0);
            SelfTicks = Math.Min(self, TotalTicks);
            Children.Sort((a, b) => b.SelfTicks.CompareTo(a.SelfTicks));
            return callsBelow + Calls;
        }
    }
}
