/*
 * Bakes the content of the duel towers in two jobs for each settings file. BakeTowers turns the
 * sayings of each cast into towers, reads them back as a check, writes them for each language and
 * then points the runs of the calendar at them. BakePortraits draws each person once for each
 * state and packs the pictures with their colours into a catalog. IconOf gives the name by which
 * towers, portraits and colours find each other.
 */
using System.Text;
using SkiaSharp;
using Zarnock.Engine;
using Zarnock.Game.Events.Duels;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Tools.Content;

/// <summary>Makes the duel towers: those of each cast, the runs in which the casts take turns, and the portraits of their opponents.</summary>
sealed class DuelTowersBaker() : Baker("events", "duels.json")
{
    sealed class Duels
    {
        public List<string> Casts { get; set; } = [];
        public List<RewardData> Rewards { get; set; } = [];
    }

    const string List = "duel_towers";

    /// <summary>They are played against the clock: less work than the campaign takes by then.</summary>
    static readonly LevelPlan s_plan = new(progress: 0.3f, effort: 44);

    const string CatalogId = "duels", LevelsFolder = "Zarnock/Levels/DuelTowers";
    const int MostFloors = 5, PortraitSize = 224;

    public override string CalendarList => List;

    /// <summary>
    /// Pairs the sayings of each cast with the plan that MakeTowers uses too, so both work from the
    /// same difficulty.
    /// </summary>
    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) =>
        files.SelectMany(SayingsFiles).Select(static file => (file, (LevelPlan?)s_plan));

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.SelectMany(file =>
    {
        // Lists the sayings and the mask file of each cast, and leaves out those that do not
        // exist.
        var sayings = SayingsFiles(file).SelectMany(cast => new[] { cast, MaskFile.PathOf(cast) }).Where(File.Exists);
        return new Job[]
        {
            new("duels/towers", [file, CalendarOf(file), Served.KeySource(file), .. sayings], () => BakeTowers(file)),
            new("duels/portraits", [.. Townsperson.All.Select(person => PortraitOf(file, person))], () => BakePortraits(file)),
        };
    });

    static IEnumerable<string> SayingsFiles(string file) => SettingsBaker.Read<Duels>(file).Casts.Select(cast => SayingsOf(file, cast));

    /// <summary>
    /// Runs only as its results are read, so a mistake in a later cast is thrown after the files of
    /// earlier ones were handed out.
    /// </summary>
    static IEnumerable<Baked> BakeTowers(string file)
    {
        var duels = SettingsBaker.Read<Duels>(file);
        var casts = new List<DuelTowersEventCustomData>();
        foreach (var cast in duels.Casts)
        {
            var json = LevelsJson.Write(MakeTowers(SayingsOf(file, cast)));
            // Checked before the first file of this cast is handed out.
            ReadBack(json, SayingsOf(file, cast));
            // The version is the hash of the plain JSON and part of the path, so changed towers
            // land in a new folder.
            var (version, content) = (Served.Hash(json), Served.Scramble(json, file));
            casts.Add(new() { ConfigName = cast, Version = version, Rewards = duels.Rewards });
            // Each language gets the same content; only the path differs.
            foreach (var language in Served.Languages)
                yield return Served.File($"{LevelsFolder}/{version}/{cast}/{language}/{DuelTowersRemoteEventLevelsLoader.BundleId}.txt", content);
        }

        // Who is climbing towers that have changed gets the new ones: the old are not there any more.
        var runs = EventBaker.RunsOf(CalendarOf(file), List);
        // The remainder makes the casts take turns: with three casts, runs 0, 1, 2 and 3 get casts
        // 0, 1, 2 and 0. It needs at least one cast as soon as there is a run.
        foreach (var (index, run) in runs.Index())
            (run.CustomData, run.EventVersion) = (LevelsJson.Write(casts[index % casts.Count]), casts[index % casts.Count].Version!);
        // Has to follow the loop, which writes the cast and its version into the runs.
        yield return EventBaker.Remote($"event_schedule_data_{List}", runs);
        yield return EventBaker.Remote("duel_towers_content_loader_data",
            new DuelTowersLoaderData { LevelsUrl = $"https://services.zarnock.local/{LevelsFolder}", CatalogId = CatalogId, CatalogLabel = CatalogId });
    }

    /// <summary>Each tower is harder than the one below, and its last floor is as hard as the next.</summary>
    static List<DuelTowersEventAuthorBundle> MakeTowers(string sayings)
    {
        var campaign = new Campaign(sayings, evenPlan: s_plan);
        // Levels and variants are paired by position. Grouping keeps the order in which authors
        // first appear, so that order decides the difficulty, and sayings of one author form one
        // tower even when others stand between them.
        var people = campaign.Levels.Zip(LevelBaker.MakeLevels(campaign), (level, variant) => (level.Saying, Variant: variant))
            .GroupBy(floor => floor.Saying.Author);
        return [.. people.Select((floors, index) =>
        {
            var (first, count) = (floors.First().Saying, floors.Count());
            var person = Townsperson.Find(first.Author) ?? throw new ContentMistake(sayings, first.Line, $"Nobody in town is called {first.Author}.");
            if (count > MostFloors) throw new ContentMistake(sayings, floors.Last().Saying.Line, $"A tower has {MostFloors} floors at most.");
            // Rises by one with each tower and stops at VeryHard, however many towers follow.
            var difficulty = Math.Min(index, (int)EDuelTowerBotDifficulty.VeryHard);
            // The third tower has index 2, so with four floors its opponents are 2, 2, 2 and 3. A
            // tower of one floor has only the harder opponent.
            List<int> opponents = [.. Enumerable.Repeat(difficulty, count - 1), difficulty + 1];
            return new DuelTowersEventAuthorBundle
            {
                BundleId = IconOf(person),
                BundleIcon = IconOf(person),
                AuthorNameKey = $"duel.opponent.{IconOf(person)}",
                DifficultyKey = $"duel.difficulty.{difficulty}",
                BotDifficulty = opponents,
                Levels = [.. floors.Zip(opponents, (floor, opponent) => MakeLevel(floor.Variant, (EDuelTowerBotDifficulty)opponent))],
            };
        })];
    }

    /// <summary>Both sides play the same mask, whoever the player is. It is the opponent who makes a duel hard.</summary>
    static LevelData MakeLevel(LevelVariant variant, EDuelTowerBotDifficulty opponent)
    {
        // Opponents below Hard share the easy look, and those above Hard share the hardest.
        variant.Difficulty = opponent switch
        {
            < EDuelTowerBotDifficulty.Hard => ELevelDifficulty.Easy,
            EDuelTowerBotDifficulty.Hard => ELevelDifficulty.Hard,
            _ => ELevelDifficulty.VeryHard,
        };
        (variant.Id, variant.AlternativeLevelTextEncrypted) = (variant.Id.Replace("endless", "duel"), []);
        return new() { Id = variant.Id, LevelVariant = [variant] };
    }

    /// <summary>As the game will read it. The opponent knows only boards of one stage on which there is something to find.</summary>
    static void ReadBack(string json, string sayings)
    {
        // Index 0 is enough, because MakeLevel puts exactly one variant into each level.
        var variants = DuelTowersEventBundle.Read(json).AuthorBundles.SelectMany(tower => tower.Levels).Select(level => level.LevelVariant[0]).ToList();
        if (variants.Count == 0) throw new ContentMistake(sayings, 1, "There is no saying for a tower.");
        foreach (var variant in variants)
        {
            variant.ParseLevel();
            if (variant.IsComplexLevel() || variant.GetEncryptedSymbolsCount() == 0)
                throw new ContentMistake(sayings, 1, $"\"{variant.LevelTextOriginal}\" is no duel: it must be one board with letters to find.");
        }
    }

    static IEnumerable<Baked> BakePortraits(string file)
    {
        // Each picture gets an id made of person and state, from the same IconOf that names the
        // person's tower.
        var portraits = Townsperson.All.SelectMany(person => Enum.GetValues<EDuelTowersBundleState>().Select(state =>
            (DuelTowersEventBundleProvider.GetBundleIconId(IconOf(person), state), DrawPortrait(PortraitOf(file, person), state))));
        var colors = new DuelTowersBotIconsContainer([.. Townsperson.All.Select(MakeColors)]);
        return RemoteCatalog.Bake(CatalogId,
            (DuelTowersContentLoader.AtlasKey, "atlas", AtlasBaker.Pack(portraits)),
            (DuelTowersContentLoader.VisualDataKey, "text", Encoding.UTF8.GetBytes(colors.ConvertToJson())));
    }

    /// <summary>Who is beaten looks like an old photograph; who is still to come is pale and grey.</summary>
    static SKBitmap DrawPortrait(string picture, EDuelTowersBundleState state)
    {
        // Drawn at its own size first and scaled down to the square of PortraitSize below.
        using var whole = AtlasBaker.DrawBitmap(picture);
        using var image = SKImage.FromBitmap(whole);
        using var paint = new SKPaint();
        // Any other state has no filter and keeps the colours of the picture.
        paint.ColorFilter = state switch
        {
            EDuelTowersBundleState.Completed => Between(Color.Hex("5A3A14"), Color.Hex("FFF3D6")),
            EDuelTowersBundleState.Locked => Between(Kit.SoftInk, Kit.Paper),
            _ => null,
        };
        // Not disposed here, unlike the rest, because the caller gets it.
        var portrait = new SKBitmap(whole.Info.WithSize(PortraitSize, PortraitSize));
        using var canvas = new SKCanvas(portrait);
        // Starts from full transparency, so that clear parts of the picture stay clear.
        canvas.Clear();
        canvas.DrawImage(image, SKRect.Create(PortraitSize, PortraitSize), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
        return portrait;

        // Three rows mix red, green and blue, and the last one passes alpha through unchanged.
        static SKColorFilter Between(Color dark, Color light) =>
            SKColorFilter.CreateColorMatrix([.. Row(dark.R, light.R), .. Row(dark.G, light.G), .. Row(dark.B, light.B), 0, 0, 0, 1, 0]);

        // The weights add up to 1, so black becomes the dark colour and white the light one. With
        // dark 0.2 and light 0.8, a middle grey of 0.5 gives 0.6 * 0.5 + 0.2 = 0.5.
        static float[] Row(float dark, float light) => [0.3f * (light - dark), 0.59f * (light - dark), 0.11f * (light - dark), 0, dark];
    }

    static DuelTowersBotIconsVisualData MakeColors(Townsperson person) => new()
    {
        IconId = IconOf(person),
        CurrentState = Stand(Color.Lerp(person.Color, Kit.Ink, 0.2f), Color.White),
        CompletedState = Stand(Kit.Teal, Color.White),
        LockedState = Stand(Kit.Idle, Kit.Ink),
        AvatarBackgroundColor = Kit.CardColor,
        AvatarBackgroundInLevelColor = person.Color,
        BubbleCircleColor = person.Color,
    };

    /// <summary>
    /// The bottom is derived from the top, a quarter of the way to black, so callers choose only
    /// one colour for the stand.
    /// </summary>
    static DuelTowersBotStandVisualData Stand(Color top, Color text) =>
        new() { StandTopColor = top, StandBottomColor = Color.Lerp(top, Color.Black, 0.25f), DifficultyTextColor = text };

    /// <summary>
    /// A name such as "Ann Lee" becomes "ann-lee". It serves as bundle id, in the key of the
    /// opponent's name and as the file name of the portrait, so renaming a person touches all of
    /// these.
    /// </summary>
    static string IconOf(Townsperson person) => person.Name.ToLowerInvariant().Replace(' ', '-');

    static string PortraitOf(string file, Townsperson person) => Served.Source(file, $"art/people/{IconOf(person)}.svg");

    /// <summary>
    /// The file name takes the cast in lower case, while the served path keeps it as written in the
    /// settings.
    /// </summary>
    static string SayingsOf(string file, string cast) => Served.Source(file, $"quotes/duels.{cast.ToLowerInvariant()}.en.txt");

    static string CalendarOf(string file) => Served.Source(file, "events/calendar.json");
}
