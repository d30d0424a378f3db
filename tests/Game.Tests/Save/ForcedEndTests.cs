using System.Diagnostics;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Save;

public sealed class ForcedEndTests
{
    const int Ends = 200;

    static readonly int s_lanes = Environment.ProcessorCount;

    /// <summary>Ends a game by force at any moment while it saves, and looks in the next one whether anything is missing.</summary>
    [Fact]
    public async Task Nothing_is_lost_when_the_program_is_killed_while_it_saves() =>
        await Task.WhenAll(Enumerable.Range(0, s_lanes).Select(lane => Task.Run(async () =>
        {
            using var folder = new TestFolder(asRoot: false);
            var random = new Random(lane);
            var saved = 0;
            // One more start than ends that count: it looks at what the last one left.
            for (var i = 0; i <= (Ends + s_lanes - 1) / s_lanes; i++)
            {
                using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Saver"), folder.Path) { RedirectStandardOutput = true })!;
                try
                {
                    var found = await ReadStep(game);
                    Assert.True(found >= saved, $"Lane {lane}, end {i}: {saved} was saved, {found} was there.");
                    saved = found;
                    // The first save of a process takes longest. Some ends come in it, most of them later.
                    for (var saves = random.Next(4); saves > 0; saves--) saved = await ReadStep(game);
                    await Task.Delay(random.Next(20));
                }
                finally
                {
                    game.Kill();
                }
                var lines = await game.StandardOutput.ReadToEndAsync();
                // The last line may have been cut off.
                saved = lines.Split('\n')[..^1].Select(int.Parse).LastOrDefault(saved);
            }
            Assert.True(saved > Ends / s_lanes);
        })));

    static async Task<int> ReadStep(Process game) => int.Parse(await game.StandardOutput.ReadLineAsync() ?? "-1");
}
