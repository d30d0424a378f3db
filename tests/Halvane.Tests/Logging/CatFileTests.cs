/*
 * Runs a log file writer in a temporary folder and reads back what it wrote. Small byte limits
 * force rotation within a few lines, and a manual clock makes the session header predictable.
 */
using Zarnock.Engine;
using Zarnock.Engine.Loop;

namespace Halvane.Tests.Logging;

public sealed class CatFileTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test, so the GUID gives each one its own folder, which
    /// Dispose deletes.
    /// </summary>
    readonly string m_folder = Path.Combine(Path.GetTempPath(), $"halvane-{Guid.NewGuid():N}");

    public void Dispose() => Directory.Delete(m_folder, recursive: true);

    string[] Lines(string file) => File.ReadAllLines(Path.Combine(m_folder, file));

    [Fact]
    public void Writes_what_is_logged_and_keeps_one_previous_file()
    {
        var clock = new ManualClock(new DateTimeOffset(2024, 5, 6, 7, 8, 9, TimeSpan.Zero));
        using (var file = new CatFile(m_folder, clock, maxBytes: 300))
        {
            Log.Warning("careful");
            file.Mark("here");
            Assert.Equal("==== SESSION 2024-05-06 07:08:09 | play ====", Lines("halvane.log")[0]);
            Assert.EndsWith(" | W | careful", Lines("halvane.log")[1]);
            Assert.EndsWith(" | M | ---- here ----", Lines("halvane.log")[2]);

            try
            {
                // The exception is really thrown because its stack trace is filled in by throwing,
                // and the "    at " line is checked below.
                throw new FormatException("broken");
            }
            catch (FormatException exception)
            {
                Log.Exception(exception);
            }
            // Index 4 follows the header, the warning, the mark and the exception's first line.
            // The entry that passed 300 bytes thus stays whole in the previous file, and the new
            // one starts with just its header.
            Assert.StartsWith("    at ", Lines("halvane.prev.log")[4]);
            Assert.EndsWith("| rotated ====", Assert.Single(Lines("halvane.log")));
            file.Clear();
            Assert.EndsWith("| cleared ====", Assert.Single(Lines("halvane.log")));
        }
        // The writer is disposed by now, so the cleared header must remain the sole line.
        Log.Info("too late");
        Assert.Single(Lines("halvane.log"));
    }

    [Fact]
    public void Goes_on_in_a_file_that_cannot_be_put_aside()
    {
        // A directory occupying the previous file's name blocks the rotation. Ten marks exceed 200
        // bytes, and none may be lost.
        Directory.CreateDirectory(Path.Combine(m_folder, "halvane.prev.log"));
        using var file = new CatFile(m_folder, new ManualClock(), maxBytes: 200);
        for (var i = 0; i < 10; i++) file.Mark($"{i}");
        Assert.Equal(10, Lines("halvane.log").Count(static line => line.Contains("| M |")));
    }
}
