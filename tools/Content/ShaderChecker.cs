/*
 * Compiles every shader in ShaderLibrary on a small offscreen GPU and reports the first complaint
 * as a ContentMistake with a file and line. Plan gives no jobs, so the work is done in Check,
 * which keeps the hash of the last texts that passed and returns early while they are unchanged.
 */
using System.Text.RegularExpressions;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Platform;

namespace Zarnock.Tools.Content;

/// <summary>Compiles the shaders, which the program carries in itself: a mistake in one shows in the build, not on the screen.</summary>
sealed partial class ShaderChecker() : Baker("../src", "*.glsl")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => [];

    public override void Check(IReadOnlyList<string> files)
    {
        if (files is []) return;
        var memory = Folders.Content.TrimEnd('/', '\\') + ".shaders.txt";
        var texts = Sha256.HexOf(files.SelectMany(File.ReadAllBytes).ToArray());
        if (File.Exists(memory) && File.ReadAllText(memory) == texts) return;
        try
        {
            using var gpu = Gpu.OpenOffscreen(16, 16);
            foreach (var shader in ShaderLibrary.All)
                if (gpu.Check(shader) is { } mistake) throw Locate(mistake, files);
        }
        catch (PlatformException e)
        {
            // Without a GPU the build goes on, and as no hash is written, the next run tries
            // again.
            Console.WriteLine($"The shaders are not checked: {e.Message}");
            return;
        }
        File.WriteAllText(memory, texts);
    }

    static ContentMistake Locate(string mistake, IReadOnlyList<string> files)
    {
        var place = Place().Match(mistake);
        // The first file stands in when the message names none of these.
        var file = files.FirstOrDefault(file => place.Success && Path.GetFileName(file) == place.Groups["file"].Value) ?? files[0];
        return new(file, place.Success ? int.Parse(place.Groups["line"].ValueSpan) : 1, mistake);
    }

    [GeneratedRegex(@"(?<file>[\w ]+\.glsl), line (?<line>\d+)")]
    private static partial Regex Place();
}
