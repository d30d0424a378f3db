/*
 * Checks which level comes after the last one of the list and how LevelLoader puts levels on the
 * screen. The repeat rules are plain objects that get an index and a list, and Play turns their
 * answers into a string of ids. The loader test sets up a container, a scene and an asset
 * catalogue of its own and steps m_host by hand, because loading takes frames. Part and Next stand
 * in for a level asset and for the provider of the current level.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Levels;

public sealed class CatalogueTests : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly GameHost m_host = new();

    public void Dispose()
    {
        m_host.Dispose();
        m_folder.Dispose();
    }

    /// <summary>Of "abcde", only "b", "d" and "e" may come again.</summary>
    static string Play(RepeatLevelsConfig rule, int from, int count)
    {
        // The list has five levels, so index 5 is the first for which a rule has to choose a
        // repeated one.
        var levels = "abcde".Select(id => new LevelsConfig.LevelConfig { LevelId = id.ToString(), RepeatLevel = id is 'b' or 'd' or 'e' }).ToList();
        return string.Concat(Enumerable.Range(from, count).Select(index => rule.GetRepeatLevel(index, levels).LevelId));
    }

    [Fact]
    public void After_the_last_level_some_come_again()
    {
        // Indexes 5 to 8 walk through the repeatable levels in list order and begin again: b, d,
        // e, b.
        Assert.Equal("bdeb", Play(new RepeatQueueLevelsConfig(), 5, 4));
        var random = Play(new RepeatRandomLevelsConfig(), 5, 30);
        Assert.Equal("bde", string.Concat(random.Distinct().Order()));
        // The draw hangs on the index and not on earlier calls. Position 7 of a run that began at
        // 5 is index 12, and a new config gives the same two levels there.
        Assert.Equal(random[7..9], Play(new RepeatRandomLevelsConfig(), 12, 2));
    }

    [Fact]
    public void A_mixed_round_has_each_level_once_and_goes_on_after_a_restart()
    {
        // Two of the three levels of a round are drawn, and the rest comes from another config
        // object. The round must go on as if nothing had happened. With the 28 that follow there
        // are ten whole rounds.
        var played = Play(new RepeatRandomUniqueLevelsConfig(), 5, 2);
        Assert.Equal(played, Play(new RepeatRandomUniqueLevelsConfig(), 5, 2));
        played += Play(new RepeatRandomUniqueLevelsConfig(), 7, 28);
        var previous = 'b';
        foreach (var (number, round) in played.Chunk(3).Index())
        {
            // A level that would come twice in a row waits for the end of its round.
            var mixed = string.Concat("bde".Shuffle(5 + 3 * number));
            // The seed is the index at which the round begins: 5, 8, 11 and so on. If the mix is
            // "bde" and the level before was "b", the round is played as "deb".
            Assert.Equal(mixed[0] == previous ? mixed[1..] + previous : mixed, string.Concat(round));
            previous = round[^1];
        }

        var halves = Play(new RepeatRandomHalfLevelsConfig(), 5, 30);
        // Whatever comes in the first two places, the third of each round is "e".
        foreach (var round in halves.Chunk(3)) Assert.Equal('e', round[2]);

        // The list has become shorter since the level was drawn.
        LevelsConfig.LevelConfig last = new() { LevelId = "b", RepeatLevel = true };
        // Index 34 lies far beyond a list of one, and that one level is still the answer.
        Assert.Same(last, new RepeatRandomHalfLevelsConfig().GetRepeatLevel(34, [last]));
    }

    /// <summary>
    /// Names the node after the level, so that the names of the loader's children tell which levels
    /// are on the screen.
    /// </summary>
    sealed class Part(string id) : ITemplate<LevelInfo>
    {
        public Type ComponentType => typeof(LevelInfo);
        public LevelInfo Create()
        {
            var level = new LevelInfo();
            _ = new Node(id) { level };
            return level;
        }
        Component ITemplate.Create() => Create();
    }

    /// <summary>
    /// Gives the id that the loader falls back on when Show gets null, here "a".
    /// </summary>
    sealed class Next : ILevelsProvider
    {
        public string Id = "a";
        public string GetCurrentSubLevelId() => Id;
        public List<string> GetCurrentSubLevels() => [Id];
        public string GetTargetLevelId() => Id;
        public string GetTargetSubLevelId() => Id;
    }

    [Fact]
    public void One_level_is_shown_at_a_time()
    {
        // Only "a" and "b" have an asset. The config below also knows "c", which has none yet, and
        // "d" is known to neither.
        foreach (var id in (string[])["a", "b"]) AssetCatalog.Add($"levels/{id}", new Part(id));
        var (container, loader, next, called) = (new Container(), new LevelLoader(), new Next(), new List<string>());
        container.Bind<ILevelsProvider>().From(next);
        container.Bind<LevelsConfigAddressable>().From(new LevelsConfigAddressable { Levels = { ["a"] = "levels/a", ["b"] = "levels/b", ["c"] = "levels/c" } });
        new Scene("Test").Add(new Node("Levels") { loader });
        container.Inject(loader);

        // Joins the names of all children, so two levels left standing together would show up as
        // two letters.
        string Shown() => string.Concat(loader.Node.Children.Select(child => child.Name));
        void Show(string? id, bool reshow = false) => loader.Show(id, () => called.Add(loader.CurrentLevelId!), reshow);
        // Ten steps give a load time to finish. The number is the total of callbacks since the
        // test began, not those of this run.
        void Run(int calls)
        {
            for (var i = 0; i < 10; i++) m_host.Step();
            Assert.Equal(calls, called.Count);
        }
        Show(null);
        Show(null);
        // Both requests for the same level are answered, each with its own callback.
        Run(2);
        var first = loader.CurrentLevelReactive.CurrentValue;
        // With reshow the same id is built anew, which the different LevelInfo object proves.
        Show("a", reshow: true);
        Run(3);
        Assert.NotSame(first, loader.CurrentLevelReactive.CurrentValue);
        Show("b");
        Run(4);
        Assert.Equal(("b", "b", true), (Shown(), loader.CurrentLevelId, loader.IsLevelShowed));
        Assert.True(loader.TryHideCurrentLevel());
        Assert.False(loader.TryHideCurrentLevel());
        // Hiding calls no callback, so the total stays at 4.
        Run(4);
        Assert.Equal("", Shown());

        // One that can't be loaded leaves nobody waiting, and comes once it is there.
        Show("c");
        // The callback comes although nothing could be loaded. A caller that waits for it would
        // otherwise wait for ever.
        Run(5);
        AssetCatalog.Add("levels/c", new Part("c"));
        Show("c");
        Run(6);
        Assert.Equal("c", Shown());

        // Nor does one that doesn't exist.
        Show("d");
        Run(7);
        // An unknown id is answered too, and the level that was there stays.
        Assert.Equal("c", Shown());
    }
}
