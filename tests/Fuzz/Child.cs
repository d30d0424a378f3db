/*
 * Starts a game host with its content, then gives each named reader its sound samples and after
 * them damaged ones, one for each seed from the given one on. Before each read the input's number
 * goes into a memory-mapped file, where the parent finds it if this process dies. Standard output
 * is the other channel: the parent takes a line without the fault mark as the end of one reader,
 * so nothing else may be printed there.
 */
using System.Globalization;
using System.IO.MemoryMappedFiles;
using Halvane;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Zarnock.Fuzz;

/// <summary>The process in which inputs are read. It tells one line for each reader, and one for each new kind of fault.</summary>
static class Child
{
    public const string ProgressFile = "progress", FaultMark = "FAULT ";
    const double MostSeconds = 5;

    public static int Run(string folder, string[] args)
    {
        var (seed, count, names) = (int.Parse(args[0], CultureInfo.InvariantCulture), int.Parse(args[1], CultureInfo.InvariantCulture), args[2..]);
        using var progress = MemoryMappedFile.CreateFromFile(Path.Combine(folder, ProgressFile), FileMode.Open);
        using var present = progress.CreateViewAccessor();
        (Folders.Root, Folders.Content) = (Path.Combine(folder, "saves"), Path.Combine(AppContext.BaseDirectory, "content"));
        Directory.CreateDirectory(Folders.Root);
        using var host = new GameHost();
        host.Start([.. HalvaneStart.Hooks, .. GlyphoraStart.Hooks]);
        AssetCatalog.OpenPack();
        var readers = new Readers(Folders.Root).All;
        foreach (var name in names) Try(Array.Find(readers, reader => reader.Name == name)!, seed, count, input => present.Write(0, input));
        return 0;
    }

    static void Try(Reader reader, int seed, int count, Action<int> tell)
    {
        byte[][] samples = [.. reader.Samples()];
        // A sound input must be read. It also warms up, so that the times below are those of the inputs.
        for (var index = 0; index < samples.Length; index += reader.SampleStep)
        {
            // Samples get negative numbers, the first -1 and the fourth -4, to stand apart from
            // seeds. Nothing is caught here: a sample that fails ends the process.
            tell(-1 - index);
            reader.Read([.. samples[index]]);
        }
        var (refused, slowest, known) = (0, 0.0, new HashSet<string>());
        for (var input = seed; input < seed + count; input++)
        {
            tell(input);
            var data = reader.Damage(samples, input);
            var start = Environment.CpuUsage.TotalTime;
            try
            {
                reader.Read(data);
            }
            catch (Exception e) when (e is not OutOfMemoryException && reader.Refuses(e))
            {
                // Running out of memory doesn't count here, even for a reader that may refuse with
                // any Exception.
                refused++;
            }
            catch (Exception e)
            {
                // A kind of fault is the exception's type with the topmost stack line that names
                // the game's code, so a thousand inputs failing alike give one line. Reader, input
                // and 1 are printed in the order Program takes its arguments, which repeats that
                // input alone.
                var place = e.StackTrace?.Split('\n').FirstOrDefault(line => line.Contains("Zarnock.") || line.Contains("Halvane."))?.Trim();
                if (known.Add($"{e.GetType()} {place}")) Console.WriteLine($"{FaultMark}{reader.Name} {input} 1: {e.GetType().Name}: {e.Message.ReplaceLineEndings(" ")} {place}");
            }
            var time = (Environment.CpuUsage.TotalTime - start).TotalSeconds;
            slowest = Math.Max(slowest, time);
            if (time > MostSeconds && known.Add("slow")) Console.WriteLine($"{FaultMark}{reader.Name} {input} 1: it took {time:0} s");
        }
        Console.WriteLine($"{reader.Name,-12} {count,9:#,0} inputs, {refused:#,0} refused, {known.Count} faults, slowest {slowest * 1000:0} ms");
    }
}
