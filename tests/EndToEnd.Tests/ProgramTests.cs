/*
 * Starts the built program as a process of its own and judges it by its exit code, its two output
 * streams and the files it leaves in a temporary folder. Run waits for the end and returns
 * everything that was told; Start alone is for a game that has to go on running while the test
 * does something else.
 */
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
        // The test holds the lock itself and so plays the part of the running game. It must let go
        // of it before the second start below, which would otherwise be refused as well.
        Assert.True(SavesLock.TryTake(out var running));
        using (running)
        {
            var refused = await Run("--headless", "--saves", folder.Path);
            Assert.Equal(1, refused.Code);
            Assert.Contains("already running", refused.Errors);
            // Apart from the lock the folder is empty, which shows that the refused start wrote
            // nothing there.
            Assert.Equal([folder["lock"]], Directory.GetFileSystemEntries(folder.Path));
        }

        var started = await Run("--saves", folder.Path, "--headless");
        Assert.True(started is { Code: 0 } && started.Output.Contains("At the menu"), started.Output);
        Assert.True(File.Exists(folder["save.sav"]));
        // Its own fonts are enough for the menu: those of the computer were not looked through.
        Assert.Empty(Directory.GetFiles(folder.Path, "fonts.xml", SearchOption.AllDirectories));
    }

    [Theory]
    [InlineData("--help", 0, "--saves FOLDER", "")]
    [InlineData("--version", 0, "Zarnock 2.", "")]
    [InlineData("--saves", 2, "", "--saves needs a folder.")]
    [InlineData("--saves=", 2, "", "--saves needs a folder.")]
    [InlineData("--headles", 2, "", "\"--headles\"")]
    public async Task It_answers_in_the_terminal(string option, int code, string output, string errors)
    {
        var answer = await Run("--debug", option);
        // Assert.Contains accepts any text when nothing is expected, so whether each stream stayed
        // empty is compared here, together with the code.
        Assert.Equal((code, output == "", errors == ""), (answer.Code, answer.Output == "", answer.Errors == ""));
        Assert.Contains(output, answer.Output);
        Assert.Contains(errors, answer.Errors);
    }

    [Fact]
    public async Task A_second_start_calls_the_window_of_the_first_which_keeps_its_place()
    {
        using var folder = new TestFolder(asRoot: false);
        using var game = Start("--saves=" + folder.Path);
        while (!File.Exists(folder["lock"])) await Task.Delay(20);
        // It answers as soon as it has a window.
        (int Code, string Output, string Errors) second;
        // A second start fails until the first game can answer, so it is repeated. The loop also
        // ends if the first game has exited, as it would otherwise never stop.
        do second = await Run("--saves", folder.Path);
        while (second.Code != 0 && !game.HasExited);
        Assert.Contains("come to the front", second.Output);

        // Plain kill sends SIGTERM, which the game must take as a request to close properly: it
        // ends with code 0 and has written four whole numbers to its window file, of which the
        // first two may be negative.
        using var end = Process.Start("kill", $"{game.Id}");
        await Task.WhenAll(game.StandardOutput.ReadToEndAsync(), game.StandardError.ReadToEndAsync(), game.WaitForExitAsync());
        Assert.Equal(0, game.ExitCode);
        Assert.Matches(@"^-?\d+ -?\d+ \d+ \d+$", File.ReadAllText(folder["window"]));
    }

    [Fact]
    public async Task Its_fonts_need_no_place_on_the_disk()
    {
        using var folder = new TestFolder(asRoot: false);
        // A file of this name keeps a folder of the same name from being made.
        File.WriteAllText(folder["cache"], "in the way");
        var started = await Run("--headless", "--saves", folder.Path);
        Assert.True(started is { Code: 0 } && !started.Errors.Contains("Exception"), started.Errors);
    }

    /// <summary>
    /// The program is expected beside the test assembly. The two SDL drivers spare it a real
    /// display and sound device. Both streams are redirected, so the caller has to read them.
    /// </summary>
    static Process Start(params string[] arguments) => Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "zarnock"), arguments)
    {
        RedirectStandardOutput = true,
        RedirectStandardError = true,
        Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy" },
    })!;

    static async Task<(int Code, string Output, string Errors)> Run(params string[] arguments)
    {
        using var game = Start(arguments);
        // Both streams are read at the same time and before the wait for the exit: a program that
        // fills a pipe nobody reads would block and never end.
        var told = await Task.WhenAll(game.StandardOutput.ReadToEndAsync(), game.StandardError.ReadToEndAsync());
        await game.WaitForExitAsync();
        return (game.ExitCode, told[0], told[1]);
    }
}
