using System.Diagnostics;
using Zarnock.Game.Save;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The program that players start.</summary>
public sealed class ProgramTests
{
    [Fact]
    public async Task It_starts_and_saves_but_leaves_the_saves_of_a_running_game_alone()
    {
        using var folder = new TestFolder();
        Assert.True(SavesLock.TryTake(out var running));
        using (running)
        {
            var refused = await Run("--headless", "--saves", folder.Path);
            Assert.Equal(1, refused.Code);
            Assert.Contains("already running", refused.Output);
            Assert.Equal([folder["lock"]], Directory.GetFileSystemEntries(folder.Path));
        }

        var started = await Run("--saves", folder.Path, "--headless");
        Assert.True(started is { Code: 0 } && started.Output.Contains("At the menu"), started.Output);
        Assert.True(File.Exists(folder["save.sav"]));
        // Its own fonts are enough for the menu: those of the computer were not looked through.
        Assert.Empty(Directory.GetFiles(folder.Path, "fonts.xml", SearchOption.AllDirectories));
        Assert.Equal(2, (await Run("--saves")).Code);
    }

    [Fact]
    public async Task Its_fonts_need_no_place_on_the_disk()
    {
        using var folder = new TestFolder(asRoot: false);
        File.WriteAllText(folder["cache"], "in the way");
        var started = await Run("--headless", "--saves", folder.Path);
        Assert.True(started is { Code: 0 } && !started.Output.Contains("Exception"), started.Output);
    }

    static async Task<(int Code, string Output)> Run(params string[] arguments)
    {
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "zarnock"), arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var output = await Task.WhenAll(game.StandardOutput.ReadToEndAsync(), game.StandardError.ReadToEndAsync());
        await game.WaitForExitAsync();
        return (game.ExitCode, string.Concat(output));
    }
}
