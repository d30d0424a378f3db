using System.IO.Compression;
using System.Text;
using MemoryPack;
using R3;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Save;

public abstract class Thing
{
    public int Count { get; set; }
}

[StoredAs("Test.Coin")]
public sealed class Coin : Thing;

public sealed class Bag
{
    public string? Owner { get; set; }
    public List<Thing> Things { get; set; } = [];
    public List<int> Marks { get; set; } = [1, 2];
    public ReactiveProperty<int> Level { get; } = new(1);
}

[StoredAs("Test.Bag"), FormerSaveKey("Test.Sack"), FormerSaveKey("Test.Pouch")]
public sealed class BagModel : DataModel<Bag>
{
    public bool WasCreated { get; private set; }
    public override void OnCreated() => WasCreated = true;
}

[MemoryPackable(GenerateType.VersionTolerant)]
public partial class Card
{
    [MemoryPackOrder(0)] public int Number { get; set; }
    [MemoryPackOrder(1)] public string Name { get; set; } = "none";
    [MemoryPackOrder(2)] public List<int> Marks { get; set; } = [5];
}

[StoredAs("Test.Card")]
public sealed class CardModel : BinaryDataModel<Card>;

/// <summary>Its record was never made for the binary form.</summary>
[StoredAs("Test.Note")]
public sealed class NoteModel : BinaryDataModel<Note>;

public sealed class Note
{
    public string Text { get; set; } = "";
}

[StoredAs("Test.Stubborn")]
public sealed class StubbornModel : DataModel, IAutoLoadDataModel
{
    public override object Persistence { get => new Note(); set => throw new InvalidOperationException(); }
}

/// <summary>The files as they are on the disk: later versions must go on reading them.</summary>
public sealed class FormatTests : IDisposable
{
    const string FullBag =
        """{"Test.Bag":{"$type":"Test.Bag+Data, Zarnock","Things":[{"$type":"Test.Coin, Zarnock","Count":3}],"Marks":[1,2],"Level":{"Value":7,"HasValue":true}}}""";

    readonly TestFolder m_folder = new();
    readonly GameHost m_host = new();

    /// <summary>Only the game's own classes are known by themselves.</summary>
    static FormatTests()
    {
        StoredNames.Of(typeof(Coin));
        StoredNames.Of(typeof(BagModel));
    }

    public void Dispose()
    {
        m_host.Dispose();
        m_folder.Dispose();
    }

    [Fact]
    public void Records_are_one_packed_object_with_the_stored_names_of_their_classes()
    {
        var bag = Load<BagModel>();
        Assert.True(bag.WasCreated);
        bag.Data.Things.Add(new Coin { Count = 3 });
        bag.Data.Level.Value = 7;
        SaveAll(bag);
        Assert.Equal(FullBag, ReadSave());

        // What observes the level goes on doing so.
        var again = Load<BagModel>();
        Assert.False(again.WasCreated);
        Assert.Equal((3, 2, 7), (again.Data.Things.Single().Count, again.Data.Marks.Count, again.Data.Level.Value));
    }

    [Theory]
    [InlineData("things of an unknown class are left out",
        """{"Test.Bag":{"$type":"Test.Bag+Data, Zarnock","Things":[{"$type":"Test.Gem, Zarnock"},{"$type":"Test.Coin, Zarnock","Count":3}]}}""", 3)]
    [InlineData("the latest former key comes first",
        """{"Test.Sack":{"$type":"Test.Bag+Data, Zarnock"},"Test.Pouch":{"$type":"Test.Bag+Data, Zarnock","Things":[{"$type":"Test.Coin, Zarnock","Count":4}]}}""", 4)]
    [InlineData("a class is never made from its name alone", """{"Test.Bag":{"$type":"System.IO.FileInfo, System.Private.CoreLib","fileName":"x"}}""", 0)]
    [InlineData("what can't be read is replaced by the defaults", """{"Test.Bag":{"$type":"Test.Bag+Data, Zarnock","Marks":"many"}}""", 0)]
    [InlineData("so is what has no class", """{"Test.Bag":{"Marks":[]}}""", 0)]
    public void Reading_makes_the_best_of_what_is_there(string what, string json, int things)
    {
        WriteSave(json);
        var bag = Load<BagModel>();
        Assert.True(things == bag.Data.Things.Sum(thing => thing.Count) && bag.Loaded.Value && bag.WasCreated == (things == 0), what);
    }

    [Fact]
    public void What_this_version_does_not_know_or_can_not_read_stays_in_the_file()
    {
        WriteSave("""{"Test.Hat":{"$type":"Test.Hat, Zarnock","Size":5},"Test.Bag":{"$type":"Test.Bag+Data, Zarnock","Marks":"many"}}""");
        SaveAll(Load<BagModel>());
        Assert.Equal("""{"Test.Hat":{"$type":"Test.Hat, Zarnock","Size":5},"Test.Bag":{"$type":"Test.Bag+Data, Zarnock","Things":"""
            + """[],"Marks":[1,2],"Level":{"Value":1,"HasValue":true}},"Test.Bag (unreadable)":{"$type":"Test.Bag+Data, Zarnock","Marks":"many"}}""",
            ReadSave());
    }

    [Fact]
    public void Binary_records_keep_their_layout_and_take_shorter_and_longer_ones()
    {
        var path = m_folder["MemPack/Test.Card.mempak"];
        Directory.CreateDirectory(m_folder["MemPack"]);
        File.WriteAllBytes(path, Convert.FromHexString("02040A07000000FDFFFFFF020000006869"));
        var card = Load<CardModel>();
        Assert.Equal((7, "hi", 5), (card.Data.Number, card.Data.Name, card.Data.Marks.Single()));

        SaveAll(card);
        Assert.Equal("03040A0807000000FDFFFFFF0200000068690100000005000000" + "AD888A7D" + "F553554D", Convert.ToHexString(File.ReadAllBytes(path)));

        File.WriteAllBytes(path, Convert.FromHexString("040400000108000000FF"));
        Assert.Equal((8, "none", 5), (Load<CardModel>().Data.Number, Load<CardModel>().Data.Name, Load<CardModel>().Data.Marks.Single()));
    }

    [Theory]
    [InlineData("a new player", null, false, false, "SaveFileStorage", 0, "2")]
    [InlineData("older saves are taken over", null, true, false, "SaveFileStorage", 9, "2")]
    [InlineData("newer saves stay when the version is lost", null, true, true, "SaveFileStorage", 3, "2")]
    [InlineData("or unreadable", "?", true, true, "SaveFileStorage", 3, "2")]
    [InlineData("once is enough", "2", true, false, "SaveFileStorage", 0, "2")]
    [InlineData("a later version", "3", false, true, "SaveFileStorage", 3, "2")]
    [InlineData("an unknown version", "0", false, true, "SaveFileStorage", 3, "0")]
    public void The_newest_storage_takes_over_what_only_an_older_one_has(
        string what, string? version, bool hasOld, bool hasNew, string storage, int things, string versionAfter)
    {
        if (version is not null) File.WriteAllText(m_folder["storage-migration.json"], version);
        if (hasOld) Preferences.SetString("Test.Bag", """{"Things":[{"$type":"Test.Coin, Zarnock","Count":9}]}""");
        if (hasNew) WriteSave(FullBag);
        m_host.Run(async () =>
        {
            var used = await new StorageMigration([new BagModel()], [new PrefsStorage(), new SaveFileStorage()], enableMigration: true).Run();
            var found = await used.HasProperty("Test.Bag") ? (Bag?)await used.ReadAsync("Test.Bag", typeof(Bag)) : null;
            Assert.True((storage, things, versionAfter)
                == (used.GetType().Name, found?.Things.Sum(t => t.Count) ?? 0, File.ReadAllText(m_folder["storage-migration.json"])), what);
        });
    }

    /// <summary>The saves themselves move last: while the newer storage lacks them, the next start tries again.</summary>
    [Fact]
    public void A_move_that_breaks_off_leaves_nothing_in_the_newer_storage()
    {
        var (older, newer) = (new NotedStorage(1), new NotedStorage(2) { MostChanges = 1 });
        (older.Records["saves"], older.Records["cache"]) = (new Note(), new Cache());
        m_host.Run(async () =>
            Assert.Same(older, await new StorageMigration([new Kept("saves", new Note()), new Kept("cache", new Cache())], [older, newer], enableMigration: true).Run()));
        Assert.Equal(["cache", "saves", "nothing"], newer.Told);
    }

    sealed class Cache : ISeparateSavePath
    {
        public string FilePath => "cache";
    }

    sealed class Kept(string key, object record) : IPersistence
    {
        public string SaveKey => key;
        public object Persistence { get; set; } = record;
        public ReactiveProperty<bool> Loaded { get; } = new();

        public void OnCreated() { }
    }

    sealed class NotedStorage(int version) : IStorage
    {
        public Dictionary<string, object> Records { get; } = [];
        public List<string> Told { get; } = [];
        public int MostChanges { get; set; }

        public int Version => version;

        public Task<bool> HasProperty(string key) => Task.FromResult(Records.ContainsKey(key));
        public Task<object?> ReadAsync(string key, Type type, CancellationToken token = default) => Task.FromResult(Records.GetValueOrDefault(key));
        public Task ApplyChanges() => MostChanges-- > 0 ? Task.CompletedTask : Task.FromException(new IOException("The disk is full."));

        public void Write(string key, object value)
        {
            Records[key] = value;
            Told.Add(key);
        }

        public void Clear()
        {
            Records.Clear();
            Told.Add("nothing");
        }
    }

    [Fact]
    public void A_record_that_can_not_be_written_in_binary_goes_to_the_other_saves()
    {
        var note = Load<NoteModel>();
        note.Data.Text = "kept";
        note.Save();
        m_host.Run(() => note.Saving);
        Assert.Equal("kept", Load<NoteModel>().Data.Text);
    }

    [Fact]
    public void A_model_that_can_neither_be_read_nor_begun_fails_its_step_and_keeps_nobody_waiting()
    {
        var waiter = new AutoLoadingDataModelsWaiter([Load<StubbornModel>()]);
        m_host.Run(async () => Assert.False(await waiter.Execute(default)), frameLimit: 5);
    }

    T Load<T>() where T : DataModel, new()
    {
        var container = new Container();
        container.Bind<GameHost>().From(m_host);
        container.BindInterfaces<SaveService>();
        container.Bind<LoadDataCommand.Factory>();
        container.Bind<SaveDataCommand.Factory>();
        DataModel.BindData<T>(container);
        container.Start();
        m_saves = container.Resolve<ISaveService>();
        m_saves.Initialize(new SaveFileStorage());
        var model = container.Resolve<T>();
        m_host.Run(model.LoadAsync);
        return model;
    }

    ISaveService m_saves = null!;

    void SaveAll(DataModel model)
    {
        model.Save();
        m_host.Run(() => Task.WhenAll((model as CardModel)?.Saving ?? Task.CompletedTask, m_saves.ApplyChangesAsync()));
    }

    string ReadSave()
    {
        using var file = new GZipStream(File.OpenRead(m_folder["save.sav"]), CompressionMode.Decompress);
        return new StreamReader(file).ReadToEnd();
    }

    void WriteSave(string json)
    {
        using var file = new GZipStream(File.Create(m_folder["save.sav"]), CompressionMode.Compress);
        file.Write(Encoding.UTF8.GetBytes(json));
    }
}
