/*
 * Runs the readers in child processes of this same program, each child going on for as long as it
 * survives, and prints what they tell. Arguments that mark a child, or ask for whole starts of the
 * game, branch off before that. A file mapped by both processes holds the number of the current
 * input, by which the parent names the culprit when a child dies and a timer notices one that
 * hangs. Here the exit code is 0 without faults, 1 with any and 2 for wrong arguments.
 */
using System.Diagnostics;
using System.Globalization;
using System.IO.MemoryMappedFiles;
using Zarnock.Fuzz;

// Gives damaged inputs to whatever reads something from outside, and tells which readers do more than refuse them. The readers run in a child,
// which some input may end.
const double MostSeconds = 30;

// Only names are asked for, so the readers need no folder yet.
string[] names = [.. new Readers("").All.Select(reader => reader.Name)];
if (args is ["--child", var place, .. var rest]) return Child.Run(place, rest);
if (args is [Starts.Mark, var saves, var input]) return Starts.RunChild(saves, int.Parse(input, CultureInfo.InvariantCulture));
var (wanted, seed, count) = (args.ElementAtOrDefault(0) ?? "all", args.ElementAtOrDefault(1) ?? "1", args.ElementAtOrDefault(2) ?? "300");
if (args is [Starts.ValuesMark, var valueSaves, var valueInput]) return Starts.RunValuesChild(valueSaves, int.Parse(valueInput, CultureInfo.InvariantCulture));
if (wanted != "all") names = Array.FindAll(names, name => name == wanted);
// && binds before ||, so a seed or number that doesn't parse ends here whatever is wanted.
if (names.Length == 0 && wanted is not (Starts.Name or Starts.ValuesName) || !int.TryParse(seed, CultureInfo.InvariantCulture, out var first)
    || !int.TryParse(count, CultureInfo.InvariantCulture, out var number))
{
    Console.Error.WriteLine($"Usage: Fuzz [all|READER|{Starts.Name}|{Starts.ValuesName}] [SEED] [NUMBER]. "
        + $"The readers are {string.Join(", ", new Readers("").All.Select(reader => reader.Name))}.");
    Console.Error.WriteLine($"With \"{Starts.Name}\" the whole game is started with damaged saves and answers, with \"{Starts.ValuesName}\" with damaged remote values.");
    return 2;
}
if (wanted is Starts.Name or Starts.ValuesName) return Starts.Run(first, number, isOfValues: wanted == Starts.ValuesName);

var folder = Directory.CreateTempSubdirectory("zarnock-fuzz-").FullName;
var faults = 0;
try
{
    using var progress = MemoryMappedFile.CreateFromFile(Path.Combine(folder, Child.ProgressFile), FileMode.Create, null, sizeof(int));
    using var present = progress.CreateViewAccessor();
    (int Seed, double Since) stuck = default;
    // next also moves on inside, with each reader that reports its end. If a, b and c are wanted
    // and b kills the child, next is 1 then; b is reported, the loop's own step skips it, and a
    // new child gets c alone.
    for (var next = 0; next < names.Length; next++)
    {
        using var child = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["--child", folder, seed, count, .. names[next..]])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
            // Who takes more memory than this for one input could take all.
            Environment = { ["DOTNET_GCHeapHardLimit"] = "60000000" },
        })!;
        // Standard error is read and dropped, since a full pipe would block the child.
        child.ErrorDataReceived += static (_, _) => { };
        child.BeginErrorReadLine();
        using var watch = new Timer(_ => EndIfStuck(child), null, 1000, 1000);
        while (child.StandardOutput.ReadLine() is { } line)
        {
            Console.WriteLine(line);
            if (line.StartsWith(Child.FaultMark)) faults++;
            else next++;
        }
        child.WaitForExit();
        if (next == names.Length) break;
        Console.WriteLine($"{Child.FaultMark}{names[next]} {present.ReadInt32(0)} 1: this input ended the program, or would have gone on for ever");
        faults++;
    }

    void EndIfStuck(Process child)
    {
        try
        {
            // Processor time counts, not the clock, so a busy machine doesn't look like a hang. A
            // new child starts near zero, and a time below the remembered one begins the
            // measurement anew.
            var (now, time) = (present.ReadInt32(0), child.TotalProcessorTime.TotalSeconds);
            if (now != stuck.Seed || time < stuck.Since) stuck = (now, time);
            else if (time - stuck.Since > MostSeconds) child.Kill();
        }
        catch (InvalidOperationException)
        {
            // It has ended by itself.
        }
    }
}
finally
{
    Directory.Delete(folder, recursive: true);
}
return Math.Min(faults, 1);
