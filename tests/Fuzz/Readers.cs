/*
 * Lists what reads data from outside as a table of Reader entries, each with sound samples, the
 * call that reads one input and the exceptions it may refuse with. Child takes All and runs the
 * entries it was asked for; an exception of another type, also one thrown by the checks in the
 * methods below, counts as a fault. For "records" and "saves" the first byte of an input chooses a
 * type from s_records and the rest is the data. Samples come partly from the content folder, and
 * some readers step frames, so Folders.Content and a running GameHost must be in place first.
 */
using System.IO.Compression;
using System.Reflection;
using System.Text;
using Halvane;
using MemoryPack;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using SkiaSharp;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Sound;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Tags;
using Zarnock.Player;

namespace Zarnock.Fuzz;

/// <summary>All readers, with a folder of their own to write to.</summary>
sealed class Readers(string folder)
{
    static readonly Type[] s_unreadable = [typeof(FormatException), typeof(InvalidDataException), typeof(JsonException)];

    /// <summary>A binary record, and how its file is read.</summary>
    static readonly (Type Type, Action<byte[]> Read)[] s_records =
    [
        .. from model in GameTypes.Of<DataModel>()
           let type = model.BaseType is { IsGenericType: true } root && root.GetGenericTypeDefinition() == typeof(BinaryDataModel<>) ? root.GenericTypeArguments[0] : null
           where type is not null && type.IsDefined(typeof(MemoryPackableAttribute), inherit: false)
           select (type, typeof(Readers).GetMethod(nameof(ReadRecord), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(type).CreateDelegate<Action<byte[]>>()),
    ];

    /// <summary>
    /// Maps a remote value's name to its marker, for ReadRemoteValue. Where fields share a name the
    /// first is kept, as ToDictionary throws on a duplicate key.
    /// </summary>
    static readonly Dictionary<string, RemoteField> s_remoteFields = (
        from type in GameTypes.Of<RemoteConfig>()
        from field in Player.Samples.FieldsOf(type)
        let marker = field.GetCustomAttribute<RemoteField>()
        where marker is not null
        select marker).DistinctBy(marker => marker.Name).ToDictionary(marker => marker.Name);

    /// <summary>
    /// Made at the first paste and then shared by "html" and "markdown", so asking for All builds
    /// no nodes.
    /// </summary>
    readonly Lazy<ClipboardPasteContext> m_field = new(() =>
    {
        var (text, editor) = (new Glyphora(), new GlyphoraEditable());
        foreach (var (modifier, tag) in ((BaseModifier, string)[])[(new BoldModifier(), "b"), (new ItalicModifier(), "i"), (new ColorModifier(), "color"),
            (new LinkModifier(), "link")])
            text.Styles.Add(Style.Tag(modifier, tag));
        text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        _ = new Node("Field", rect: UiRect.Box(600, 200)) { text, editor };
        return new(editor);
    });

    /// <summary>
    /// Made by the first level that is played, since its constructor starts the whole project;
    /// "boards" and "smallboards" share it.
    /// </summary>
    PlayedBoards? m_boards;
    /// <summary>
    /// m_players gives each preferences input a folder of its own. m_played counts levels, not
    /// inputs: the 10th, 20th and so on are played until one cell is left, the others for one
    /// letter.
    /// </summary>
    int m_players, m_played;

    /// <summary>
    /// Each access builds a new array, but samples and reads are lambdas, so nothing is loaded
    /// until they are called. An entry without exception types, such as "tags" or "addresses", may
    /// not throw at all. The first byte of a record is taken modulo the number of types, so a
    /// damaged one still finds a type: with 5 types, 7 would mean the third. With typeof(Exception)
    /// anything passes as a refusal except running out of memory, which Child filters out.
    /// </summary>
    public Reader[] All =>
    [
        // A damaged record is set aside whatever the reader says of it: only the end of the program would be worse.
        new("records", () => s_records.SelectMany((record, i) => (byte[][])[[(byte)i, .. WriteRecord(Player.Samples.Of(record.Type)!)],
            [(byte)i, .. WriteRecord(Activator.CreateInstance(record.Type)!)]]),
            data => s_records[data[0] % s_records.Length].Read(data[1..]), typeof(Exception)),
        new("saves", () => s_records.Select((record, i) => (byte[])[(byte)i, .. Bytes(JsonConvert.SerializeObject(Player.Samples.Of(record.Type), SaveJson.Settings))]),
            data => JsonConvert.DeserializeObject(Text(data[1..]), s_records[data[0] % s_records.Length].Type, SaveJson.Settings), typeof(Exception)),
        new("preferences", () => [Bytes("""{"level":7,"volume":0.5,"language":"Deutsch","Zarnock.User":"{\"CurrentLevelNumber\":12}"}""")], ReadPreferences),

        new("scrambled", () => Files("server/levels", "0.txt"), data => VelkLiteProcessor.DecryptCompress(Text(data)), typeof(FormatException), typeof(InvalidDataException)),
        new("packed", () => [Bytes("A text that was packed, packed, packed.".CompressToBase64())], data => Text(data).DecompressFromBase64(), typeof(FormatException),
            typeof(InvalidDataException)),
        new("levels", () => Bundles("levels", "Zarnock/Levels"), data => LevelsJson.ReadBundle(Text(data)).ForEach(Begin), typeof(JsonException)),
        new("boards", Levels, data => LevelsJson.ReadBundle(Text(data)).ForEach(Play), typeof(JsonException)) { Damage = LevelDamage.Do, SampleStep = 20 },
        new("smallboards", SmallLevels, data => LevelsJson.ReadBundle(Text(data)).ForEach(Play), typeof(JsonException)) { Damage = LevelDamage.Do },
        new("months", () => Files("server/months", "*.json"),
            data => MonthlyRemoteLevelsLoader.Read(Text(data)).Levels.ForEach(static day => day.LevelVariant.ForEach(Begin)), typeof(JsonException)),
        new("tags", () => [Bytes("ab <lock n=2 k=x>cd</lock> e <fog></fog>")], data => TagParseUtils.ParseTags(Text(data))),

        new("remote", () => Directory.GetFiles(Content("server/remote")).Select(file => Bytes($"{Path.GetFileNameWithoutExtension(file)}\n{File.ReadAllText(file)}")),
            ReadRemoteValue),
        new("flags", () => [Bytes("""
            {"status":200,"features":{"a":{"defaultValue":3,"rules":[{"condition":{"country":{"$in":["DE","FR"]},"age":{"$gt":3}},"force":5,"coverage":0.5},
            {"key":"more","variations":[3,6],"weights":[0.8,0.2],"meta":[{"name":"few"},{"name":"many"}]}]}}}
            """)], ReadFlags, typeof(Exception)),
        new("gifts", () => [Bytes("""[{"RewardType":"Hint","Value":3},{"RewardType":101,"RewardId":"{}"}]""")], data => PromoCodes.ReadGift(Text(data)), s_unreadable),
        new("palettes", () => [Bytes(PaletteJson.Write(Player.Samples.Of(typeof(VelkPaletteVisualData))!))], data => PaletteJson.Read(Text(data)), typeof(JsonException)),
        new("texts", () => Files("translations", "*.csv"), ReadTexts, typeof(FormatException)),

        new("archives", () => Files("server", "*.zip").Where(file => file.Length < 100_000), ReadArchive, typeof(InvalidDataException), typeof(IOException),
            typeof(UnauthorizedAccessException)),
        new("assets", () => Files("server/catalogs", "catalog.json"), data => AssetSource.ReadCatalog(data), typeof(System.Text.Json.JsonException)),
        // An asset that can't be read is missing, whatever the reason.
        new("atlases", () => Files("atlas", "album-pack-*.atlas"), data => SpriteAtlasFile.Read("atlas", data)(), typeof(Exception)),
        new("sounds", () => [SoundFile.Write(new AudioClip("sound", new float[400], 2, 44_100))], data => SoundFile.Read("sound", data), typeof(Exception)),
        new("pictures", Pictures, ReadPicture, typeof(InvalidDataException)),
        new("png", () => Pictures().Take(1), data => Png.Read(data), typeof(InvalidDataException)),
        new("fonts", () => [Resources.Load<GlyphoraFont>("OpenSans-Regular")!.CopyFontData()!], ReadFont),
        new("fontlists", () => [Bytes("""
            <?xml version="1.0"?><familyset><!-- x --><family name="sans"><font weight="400" style="normal">A&amp;b.ttf</font></family></familyset>
            """)], data =>
        {
            for (var xml = new AndroidFontsXml(Text(data)); xml.Read();) { }
        }),

        new("html", () => [Bytes("""<p>one <b style="font-weight:700">two</b></p><pre>a  b</pre><a href='x'>c &amp; d</a><span style="color:red">e</span>"""),
            Bytes("<table><tr><td>a<table><tr></tr><td>1</td><td>2</td></table></td><td><b>b</b></td></tr><tr><td>c</td><td>d</td></tr></table>")],
            data => TagHtmlClipboardAdapter.Instance.DeserializePaste(Text(data), m_field.Value)),
        new("markdown", () => [Bytes("***x*** __y__ [t](u \"title\") [a[**b**](<c d>) [e]() \\*z\\*")],
            data => MarkdownClipboardAdapter.Instance.DeserializePaste(Text(data), m_field.Value)),
        new("addresses", () => [Bytes("https://example.org/a?b#c"), Bytes("mailto:a@b.org"), Bytes("file:///etc/passwd")], ReadAddress),
    ];

    static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text);
    /// <summary>
    /// Bytes that are not valid UTF-8 become replacement characters and don't throw, so damaged
    /// text still reaches its reader.
    /// </summary>
    static string Text(byte[] data) => Encoding.UTF8.GetString(data);
    static string Content(string path) => Path.Combine(Folders.Content, path);
    /// <summary>
    /// The order is fixed because a directory may list its files in any order, and a seed picks
    /// samples by index: without it the same seed could damage another file. At most twelve are
    /// taken.
    /// </summary>
    static IEnumerable<byte[]> Files(string place, string pattern) =>
        Directory.GetFiles(Content(place), pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal).Take(12).Select(File.ReadAllBytes);

    /// <summary>
    /// Takes the files named 0.txt and unpacks them, so that damage falls on the JSON and not on
    /// the packing, which "scrambled" tries.
    /// </summary>
    static IEnumerable<byte[]> Bundles(params string[] places) =>
        from place in places
        from file in Files($"server/{place}", "0.txt")
        select Bytes(VelkLiteProcessor.DecryptCompress(Text(file)));

    /// <summary>Each level of the campaign by itself.</summary>
    static IEnumerable<byte[]> Levels() =>
        from file in Directory.GetFiles(Content("server/levels"), "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        where Path.GetFileName(Path.GetDirectoryName(file)) == "English"
        from level in JArray.Parse(VelkLiteProcessor.DecryptCompress(File.ReadAllText(file)))
        select Bytes(new JArray(level).ToString(Formatting.None));

    /// <summary>Levels of a few letters with a mechanic each: a hundred of them are begun in the time of ten others.</summary>
    static IEnumerable<byte[]> SmallLevels()
    {
        // Masks for "lamp on a bay", where # hides a letter: "l#m#" leaves a and p to find. With
        // its tags taken out, each mask matches the text character for character. A new one should
        // keep to this, since these are the sound samples and must play without an exception.
        string[] masks =
        [
            "#### on # b##", "<lock set=[1-2]></lock>#### o# a b##", "<lock n1=1></lock>#### ## a b##", "<block n=2>####</block> ## a ###", "l<hs>##</hs># ## a b#y",
            "<bomb set1=[1-5][6-5]></bomb>l#m# o# a b##", "<curtain t=crystal v=[0-[1-2]]></curtain>#### ## a bay", "<curtain t=index v=[0-n]></curtain>#### ## a bay",
            "<fog p=50></fog>#### ## a bay", "<blots n=2></blots>#### ## a b##", "<hide n=1></hide>l### ## a b##",
            "<ciphers set=[10-99]></ciphers><use_zeros></use_zeros>#### ## a b##",
            "<cipher_list l=lam,b></cipher_list>l#mp #n # b#y", "<live n=2></live>#### on a b##", "<color c=B0304A>l#mp</color> on a b##",
            "<cards set=mponay></cards>la## ## # ba#",
        ];
        foreach (var mask in masks)
            yield return Bytes(LevelsJson.Write(new[] { new LevelVariant { Id = "small", LevelTextOriginal = "lamp on a bay", LevelTextEncrypted = mask } }));
        // A level in stages holds its texts as lists of lines, text and mask in step: "a bay" goes
        // with "a ##y" once the lock's tags are taken out.
        yield return Bytes(LevelsJson.Write(new[]
        {
            new LevelVariant
            {
                Id = "stages", SublevelList = [new()
                {
                    SublevelText = new() { LevelTextOriginal = ["lamp on", "a bay"], LevelTextEncrypted = ["#### o#", "a #<lock n=1>#</lock>y"] },
                }],
            },
        }));
    }

    /// <summary>
    /// The type is known only at run time, so Write&lt;T&gt; is closed over it by reflection. The
    /// object's own type counts, not the declared one.
    /// </summary>
    static byte[] WriteRecord(object record) =>
        (byte[])typeof(Readers).GetMethod(nameof(Write), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(record.GetType()).Invoke(null, [record])!;

    /// <summary>As older versions did: with a sum, damage would never come as far as the reader.</summary>
    static byte[] Write<T>(T record) where T : class => BinaryRecords.Write(record);

    /// <summary>
    /// s_records finds this by its name and makes a delegate for each type, so an exception arrives
    /// as thrown, without the wrapper that Invoke puts around it. The constraints must hold for
    /// every listed record, or MakeGenericMethod throws.
    /// </summary>
    static void ReadRecord<T>(byte[] data) where T : class, new() => BinaryRecords.ReadFile<T>(data);

    /// <summary>
    /// Damaged preferences may be lost but must not keep a new value from being saved: the file is
    /// put in place, a value set and flushed, and the file looked at. InvalidOperationException
    /// isn't a refusal here, so a missing value is reported as a fault.
    /// </summary>
    void ReadPreferences(byte[] data)
    {
        // Each player has preferences of their own: they are read anew when another comes.
        var (before, player) = (Folders.Root, Directory.CreateDirectory(Path.Combine(folder, $"player{m_players++}")).FullName);
        var file = Path.Combine(player, "preferences.json");
        File.WriteAllBytes(file, data);
        // Has to come before the first access to Preferences, which then reads the damaged file.
        // The old root is put back so that what follows uses the usual place again.
        Folders.Root = player;
        Preferences.SetString("new", "value");
        Preferences.Flush();
        Folders.Root = before;
        var isWritten = File.ReadAllText(file).Contains("\"new\": \"value\"");
        Directory.Delete(player, recursive: true);
        if (!isWritten) throw new InvalidOperationException("A change was not written.");
    }

    /// <summary>What is done with a level before the player sees it.</summary>
    static void Begin(LevelVariant variant)
    {
        var level = new EndlessLevelData { LevelVariant = variant };
        level.ParseLevel();
        level.GetSymbolsList(forceUpdate: true);
        level.GetWordsCount();
        level.GetAllLongWords();
    }

    /// <summary>Most are only begun, since a whole level takes many times as long.</summary>
    void Play(LevelVariant variant) => (m_boards ??= new()).Play(new EndlessLevelData { LevelVariant = variant }, letters: ++m_played % 10 == 0 ? int.MaxValue : 1);

    static void ReadRemoteValue(byte[] data)
    {
        // The first line is the field's name and the rest its value. If damage took the line
        // break, parts[^1] is the name itself and serves as the value too. An unknown name ends
        // here.
        var parts = Text(data).Split('\n', 2);
        if (s_remoteFields.TryGetValue(parts[0], out var field)) field.TryParse(parts[^1], out _);
    }

    static void ReadFlags(byte[] data)
    {
        var features = FeaturesResult.Parse(Text(data))?.Features ?? [];
        // These attributes meet the condition in the sound sample, DE being in its list and 4
        // above 3, so its first rule isn't passed over for that.
        var client = new FeatureClient { Features = features, Attributes = new() { ["id"] = "7", ["country"] = "DE", ["age"] = 4 } };
        foreach (var key in features.Keys) client.EvalFeature(key);
    }

    static void ReadTexts(byte[] data)
    {
        Terms.Import(Text(data));
        foreach (var term in (string[])["Level N", "Day N", "play.lives_of_level"]) Terms.Translate(term, 7);
    }

    void ReadArchive(byte[] data)
    {
        var (archive, inside) = (Path.Combine(folder, "archive", "a.zip"), Path.Combine(folder, "archive", "in"));
        Directory.CreateDirectory(inside);
        File.WriteAllBytes(archive, data);
        try
        {
            PellorPackerUtils.ExtractFetchedZip(archive, inside);
        }
        finally
        {
            // Exactly "in" may be left: the archive has to be gone, and an entry such as "../x"
            // would be a second one beside it. The count comes before the folder is deleted.
            // Thrown from finally, the complaint replaces a refusal, so a refused archive is
            // checked as well.
            var left = Directory.GetFileSystemEntries(Path.GetDirectoryName(archive)!).Length;
            Directory.Delete(Path.GetDirectoryName(archive)!, recursive: true);
            if (left != 1) throw new InvalidOperationException("The archive is still there, or has left its folder.");
        }
    }

    static IEnumerable<byte[]> Pictures()
    {
        // A picture of one colour, first as PNG and then as JPEG. The order matters: "png" takes
        // the first.
        using var bitmap = new SKBitmap(24, 16);
        using (var canvas = new SKCanvas(bitmap)) canvas.Clear(SKColors.Teal);
        foreach (var format in (SKEncodedImageFormat[])[SKEncodedImageFormat.Png, SKEncodedImageFormat.Jpeg])
            using (var file = bitmap.Encode(format, 80)) yield return file.ToArray();
    }

    void ReadPicture(byte[] data)
    {
        // The name says PNG for a JPEG too, so the format has to be told from the content.
        var path = Path.Combine(folder, "picture.png");
        File.WriteAllBytes(path, data);
        new SpriteCreator().CreateSprite(path)?.Texture.Dispose();
    }

    static void ReadFont(byte[] data)
    {
        if (GlyphoraFont.CreateFontAsset(data) is not { } font) return;
        var text = new Glyphora { Text = "A wave, fi 12", Font = font, FontSize = 40 };
        var canvas = new Node("Canvas") { new Canvas() };
        new Scene("Texts").Add(canvas);
        canvas.Add(new Node("Text", rect: UiRect.Box(400, 100)) { text });
        // One frame lets the host work through the new text with the damaged font. Both are then
        // taken away, the text before the font it uses.
        GameHost.Current.Step();
        canvas.DestroyNow();
        font.Destroy();
    }

    static void ReadAddress(byte[] data)
    {
        // The Uri is made only for an address that is allowed, so one that is allowed but can't be
        // parsed fails here too. Of the samples, the file address has to be turned down.
        if (IOpener.IsAllowed(Text(data)) && new Uri(Text(data)).Scheme is not ("http" or "https" or "mailto"))
            throw new InvalidOperationException("This address must not be opened.");
    }
}
