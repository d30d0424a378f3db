using System.Diagnostics;
using System.Globalization;
using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Player;

namespace Zarnock.Fuzz;

/// <summary>
/// Starts the whole game for a player whose saves, or whose answers from outside, are damaged; and then once more with all that comes from
/// outside sound again. Both times the menu must come with the player's progress, and in the end a level can be played.
/// </summary>
static class Starts
{
    public const string Name = "starts", Mark = "--start";

    /// <summary>The same with remote values alone, all of them damaged at once.</summary>
    public const string ValuesName = "values", ValuesMark = "--values";
    const int PlayerLevel = 64, AtOnce = 3;
    static readonly TimeSpan s_mostTime = TimeSpan.FromMinutes(3);

    /// <summary>One of so many starts damages the saves, the others what comes from outside.</summary>
    const int SavesEvery = 4;

    public static int Run(int seed, int count, bool isOfValues)
    {
        var folder = Directory.CreateTempSubdirectory("zarnock-starts-").FullName;
        try
        {
            var player = Path.Combine(folder, "player");
            MakePlayer(player);
            var faults = 0;
            Parallel.For(seed, seed + count, new() { MaxDegreeOfParallelism = AtOnce }, input =>
            {
                var saves = Path.Combine(folder, $"{input}");
                CopyFolder(player, saves);
                var (output, time, code) = StartInChild(isOfValues ? ValuesMark : Mark, saves, input);
                Directory.Delete(saves, recursive: true);
                if (code != 0) Interlocked.Increment(ref faults);
                Console.WriteLine($"{(code == 0 ? "" : Child.FaultMark)}{Name} {input} 1: {output.Trim()} ({time:0} s)");
            });
            Console.WriteLine($"{count} starts, {faults} faults");
            return Math.Min(faults, 1);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    public static int RunChild(string saves, int seed)
    {
        var damagesSaves = seed % SavesEvery == 0;
        if (damagesSaves) Console.WriteLine($"{DamageSaves(saves, new(seed))} files damaged");
        // What was fetched before would not be asked for.
        else foreach (var fetched in (string[])["remoteLevels", "Bundles"]) Directory.Delete(Path.Combine(saves, fetched), recursive: true);
        var errors = 0;
        for (var start = 0; start < 2; start++)
        {
            using var game = new PlayedGame(saves, features: PlayedGame.AllFeatures);
            var connection = new BadConnection(game.Server, seed);
            if (start == 0 && !damagesSaves) WebCall.Handler = connection;
            // Where all levels to come are damaged, the menu has no button for them, but one that fetches them again.
            game.WaitFor<EndlessMenuPanel>();
            game.Wait(10);
            if (connection.Answers > 0) Console.WriteLine($"{connection.Damaged} of {connection.Answers} answers damaged");
            // A backup may be older by one level.
            var level = game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber;
            if (level < PlayerLevel - (damagesSaves ? 1 : 0)) throw new InvalidOperationException($"The player is back at level {level}.");
            if (start == 1)
            {
                game.WaitForMenu();
                game.StartLevel();
                game.SolveLevel();
            }
            game.Quit();
            errors += game.Errors.Count;
        }
        Console.WriteLine($"held, with {errors} errors in the log");
        return 0;
    }

    public static int RunValuesChild(string saves, int seed)
    {
        for (var start = 0; start < 2; start++)
        {
            // Each seed meets other events of the year.
            using var game = new PlayedGame(saves, clock: new ManualClock(new(2026, 1 + seed % 12, 1 + seed / 12 % 28, 12, start, 0, TimeSpan.Zero)),
                features: PlayedGame.AllFeatures);
            var damage = new ValueDamage(game.Server, seed);
            if (start == 0) WebCall.Handler = damage;
            game.WaitForMenu();
            game.StartLevel();
            var board = game.BoardText;
            // The first key may have to end a flourish.
            for (var attempt = 0; attempt < 5 && game.BoardText == board; attempt++)
            {
                game.TapRightLetter();
                game.Wait(1);
            }
            if (game.BoardText == board) throw new InvalidOperationException($"The level takes no letter: {board}, {game.ScreenName}. {string.Join('\n', game.Errors)}");
            if (start == 0) Console.WriteLine($"{damage.Damaged} values damaged, {game.Errors.Count} errors in the log");
            game.Quit();
        }
        return 0;
    }

    /// <summary>Somebody with something to lose, who has played long enough for backups.</summary>
    static void MakePlayer(string folder)
    {
        using (var game = new PlayedGame(folder))
        {
            game.WaitForMenu();
            game.SkipToLevel(PlayerLevel - 2);
            game.Quit();
        }
        for (var day = 0; day < 2; day++)
        {
            using var game = new PlayedGame(folder, features: PlayedGame.AllFeatures);
            game.WaitForMenu();
            game.StartLevel();
            game.SolveLevel();
            game.GoOn();
            game.Quit();
        }
    }

    static (string Output, double Seconds, int Code) StartInChild(string mark, string saves, int seed)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, [mark, saves, seed.ToString(CultureInfo.InvariantCulture)])
        {
            RedirectStandardOutput = true, RedirectStandardError = true, Environment = { ["DOTNET_GCHeapHardLimit"] = "80000000" },
        };
        using var child = Process.Start(start)!;
        var (output, error) = (child.StandardOutput.ReadToEndAsync(), child.StandardError.ReadToEndAsync());
        var time = TimeSpan.Zero;
        while (!child.WaitForExit(1000))
        {
            try
            {
                time = child.TotalProcessorTime;
                if (time > s_mostTime) child.Kill();
            }
            catch (InvalidOperationException)
            {
                // It has ended by itself.
            }
        }
        child.WaitForExit();
        var lines = error.Result.Split('\n').Where(static line => !string.IsNullOrWhiteSpace(line)).Take(12);
        return ($"{output.Result.Trim().ReplaceLineEndings(", ")}{(child.ExitCode == 0 ? "" : $"\n{string.Join('\n', lines)}\n")}", time.TotalSeconds, child.ExitCode);
    }

    /// <summary>Bits, lengths and whole contents of about a third of the files. Of a file and its backup, one at most: no disk takes both.</summary>
    static int DamageSaves(string folder, Random random)
    {
        var damaged = 0;
        var files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Where(static file => Path.GetFileName(file) != Path.GetFileName(SavesLock.FilePath));
        foreach (var group in files.Order(StringComparer.Ordinal).GroupBy(static file => Path.GetFileName(file).Split('.')[0]))
        {
            if (random.Next(3) != 0) continue;
            var file = group.ElementAt(random.Next(group.Count()));
            File.WriteAllBytes(file, DamageContent(File.ReadAllBytes(file), random));
            damaged++;
        }
        return damaged;
    }

    static byte[] DamageContent(byte[] content, Random random) => random.Next(6) switch
    {
        0 => [],
        1 => content[..random.Next(content.Length + 1)],
        2 => new byte[content.Length],
        _ => Damage.Do([content], random.Next()),
    };

    static void CopyFolder(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>Damages some answers on their way, each always in the same way. Some never come.</summary>
    sealed class BadConnection(HttpMessageHandler server, int seed) : DelegatingHandler(server)
    {
        int m_answers, m_damaged;

        public int Answers => m_answers;
        public int Damaged => m_damaged;

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            var answer = await base.SendAsync(request, token);
            Interlocked.Increment(ref m_answers);
            var random = new Random(request.RequestUri!.AbsolutePath.Aggregate(seed, static (sum, letter) => sum * 31 + letter));
            if (random.Next(2) != 0) return answer;
            Interlocked.Increment(ref m_damaged);
            if (random.Next(8) == 0) return new(HttpStatusCode.BadGateway);
            var content = await answer.Content.ReadAsByteArrayAsync(token);
            // Much can still be read, and says something else than it should: too few levels, or an event without a name.
            answer.Content = new ByteArrayContent((random.Next(2) == 0 ? ValueDamage.DamageFile(content, random) : null) ?? DamageContent(content, random));
            return answer;
        }
    }
}
