using System.Globalization;
using System.Runtime.InteropServices;

namespace Zarnock.Engine.Platform;

/// <summary>
/// Gives back the memory that holds code. Most of it, of the driver and of the game, ran once while the game started; what runs again is
/// taken from its file again, which nobody notices. Only Linux is asked: others do so by themselves.
/// </summary>
static class CodePages
{
    const string Maps = "/proc/self/smaps";
    const int DontNeed = 4;

    public static unsafe void Release()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "madvise", out var advise)) return;
        try
        {
            foreach (var (start, size) in FindUnwritten(File.ReadLines(Maps)).ToArray()) ((delegate* unmanaged<nuint, nuint, int, int>)advise)(start, size, DontNeed);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Somebody keeps the game from looking at its own memory. It runs as well without.
        }
    }

    /// <summary>
    /// The parts that are still as they are in their files. Linkers and some drivers write even to pages of code, and giving such a page back would undo
    /// that: its part is left alone.
    /// </summary>
    /// <param name="maps">For each part a line with its place and its file, and below it what is known of it.</param>
    internal static IEnumerable<(nuint Start, nuint Size)> FindUnwritten(IEnumerable<string> maps)
    {
        (nuint Start, nuint Size) part = default;
        foreach (var line in maps)
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words is [[.., not ':'], ..]) part = words is [var place, ['r', '-', _, 'p'], _, _, _, ['/', ..], ..] ? Parse(place) : default;
            else if (words is ["Anonymous:", "0", ..] && part.Size > 0) yield return part;
        }
    }

    static (nuint Start, nuint Size) Parse(string place)
    {
        var ends = Array.ConvertAll(place.Split('-'), static end => nuint.Parse(end, NumberStyles.HexNumber, CultureInfo.InvariantCulture));
        return (ends[0], ends[1] - ends[0]);
    }
}
