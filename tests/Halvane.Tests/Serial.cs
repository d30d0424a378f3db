using Xunit.Sdk;
using Xunit.v3;

// Pools, phases and the main thread are process-wide.
[assembly: Parallelization(Mode = ParallelMode.None)]
