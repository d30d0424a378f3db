/*
 * Runs the benchmarks of this assembly through BenchmarkSwitcher. With --quick they run inside
 * this process with short iterations and a silent log, and only the tables are printed at the end;
 * without it the console shows the full log.
 */
using BenchmarkDotNet.Columns;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Diagnosers;
using BenchmarkDotNet.Exporters;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Loggers;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Perfolizer.Horology;

// dotnet run -c Release --project benchmarks/Halvane.Benchmarks -- --quick --filter '*Pool*'
// Without --quick each benchmark gets a process of its own and all the time it wants.
var job = !args.Contains("--quick")
    ? Job.Default
    : Job.Default.WithToolchain(new InProcessEmitToolchain(logOutput: false))
        .WithWarmupCount(12).WithIterationCount(7).WithIterationTime(TimeInterval.FromMilliseconds(60));

var config = ManualConfig.CreateEmpty()
    .AddJob(job)
    .AddDiagnoser(MemoryDiagnoser.Default)
    .AddColumnProvider(DefaultColumnProviders.Instance)
    .HideColumns("Error", "StdDev", "Median", "RatioSD", "Alloc Ratio", "Gen0", "Gen1", "Gen2")
    .AddLogger(args.Contains("--quick") ? NullLogger.Instance : ConsoleLogger.Default)
    .AddExporter(MarkdownExporter.Console);

// The switcher gets only its own options, so --quick is taken out.
string[] rest = [.. args.Where(argument => argument != "--quick")];
// Without a filter the switcher would ask which benchmarks to run; "*" takes them all.
if (!rest.Contains("--filter")) rest = [.. rest, "--filter", "*"];
var summaries = BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(rest, config);
// The silent logger has swallowed the tables too, so they are printed here.
if (args.Contains("--quick"))
    foreach (var summary in summaries) MarkdownExporter.Console.ExportToLog(summary, ConsoleLogger.Default);
