using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Sound;
using Zarnock.Tools.Content;

namespace Zarnock.Content.Tests;

public sealed class BakeryTests : IDisposable
{
    readonly string m_folder = Directory.CreateTempSubdirectory("zarnock-content-").FullName;
    readonly string m_previousContent = Folders.Content;

    string Pack => Path.Combine(m_folder, "pack");

    public void Dispose()
    {
        Folders.Content = m_previousContent;
        Directory.Delete(m_folder, recursive: true);
    }

    void Write(string file, string text)
    {
        var path = Path.Combine(m_folder, "content", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    record struct Coin(int Count);
    record struct Coins(int Count, int Kind);
    record struct Prize(string Name, Coin Coin);
    record struct SamePrize(string Name, Coin Coin);
    record struct OtherPrize(string Name, Coins Coin);

    [Fact]
    public void A_class_is_told_from_what_it_was_by_its_members_and_by_theirs()
    {
        Assert.Equal(WrittenShapes.Of(typeof(Prize)), WrittenShapes.Of(typeof(SamePrize)));
        Assert.NotEqual(WrittenShapes.Of(typeof(Prize)), WrittenShapes.Of(typeof(OtherPrize)));
        Assert.NotEqual(WrittenShapes.Of(), WrittenShapes.Hash);
    }

    [Theory, InlineData(14, true), InlineData(15, false)]
    public void Runs_of_one_list_take_turns(int secondBegins, bool isRefused)
    {
        Write("calendar.json", $$"""
            { "firstYear": 2026, "lastYear": 2026, "runs": [
              { "list": "chest", "eventName": "B", "months": [2], "firstDay": {{secondBegins}} },
              { "list": "chest", "eventName": "A", "months": [1, 2], "lastDay": 14 } ] }
            """);
        var mistake = Record.Exception(() => EventBaker.CheckTurns(Path.Combine(m_folder, "content", "calendar.json"), "chest"));
        Assert.Equal(isRefused, mistake is ContentMistake && mistake.ToString().Contains("B_2026_02 begins while A_2026_02 runs"));
    }

    (bool Success, string Mistakes) Bake()
    {
        var (errors, console) = (new StringWriter(), Console.Error);
        Console.SetError(errors);
        try
        {
            return (new Bakery(Path.Combine(m_folder, "content"), Pack, []).Run(), errors.ToString().Replace(m_folder, "").Trim());
        }
        finally
        {
            Console.SetError(console);
        }
    }

    const string Square = """<svg xmlns="http://www.w3.org/2000/svg" width="8" height="6" data-border="1 2 3 2"><rect width="8" height="3" fill="#f00"/></svg>""";

    [Fact]
    public void What_is_baked_can_be_loaded_and_only_changes_are_baked_again()
    {
        Write("art/icons/flag.svg", Square);
        Write("art/icons/other.svg", Square);
        Write("sounds/beep.json", """{ "layers": [ { "notes": "A4", "length": 0.5, "decay": 0 } ] }""");
        Assert.Equal((true, ""), Bake());

        var flag = Resources.Load<Sprite>("flag")!;
        Assert.Equal((8f, 6f, new Edges(1, 2, 3, 2)), (flag.Size.X, flag.Size.Y, flag.Border));
        // The picture's upper half is red, and rows begin below.
        var (x, y) = ((int)flag.TexelRect.X, (int)flag.TexelRect.Y);
        int RedAt(int row)
        {
            Span<byte> texel = stackalloc byte[4];
            Gpu.Current.Read(flag.Texture, new TextureRegion(x, y + row, 1, 1), texel);
            return texel[0];
        }
        Assert.Equal((0, 255), (RedAt(0), RedAt(5)));
        Assert.Equal(0.5f, Resources.Load<AudioClip>("beep")!.Length);

        var times = Directory.GetFiles(Pack, "*", SearchOption.AllDirectories).ToDictionary(file => file, File.GetLastWriteTimeUtc);
        Write("texts.txt", "nobody bakes this");
        Assert.True(Bake().Success);
        Assert.Equal(times, times.Keys.ToDictionary(file => file, File.GetLastWriteTimeUtc));

        File.Delete(Path.Combine(m_folder, "content/sounds/beep.json"));
        Assert.True(Bake().Success);
        Assert.Null(Resources.Load<AudioClip>("beep"));
        Assert.False(File.Exists(Path.Combine(Pack, "sound/beep.sound")));
    }

    // Only a thing with a shape of its own gets a margin: a picture that fills its corners goes on to the edge.
    [Theory, InlineData("rx=\"6\"", 0, 255), InlineData("", 255, 255)]
    public void What_reaches_the_edge_of_its_picture_keeps_smooth_edges_when_it_is_tilted(string corners, int atEdge, int inside)
    {
        Write("art/card.svg", $"""<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30" {corners} fill="#f00"/></svg>""");
        Assert.Equal((true, ""), Bake());
        var card = Resources.Load<Sprite>("card")!;
        Span<byte> texel = stackalloc byte[4];
        foreach (var (x, alpha) in ((int, int)[])[(0, atEdge), (4, inside)])
        {
            Gpu.Current.Read(card.Texture, new TextureRegion((int)card.TexelRect.X + x, (int)card.TexelRect.Y + 15, 1, 1), texel);
            Assert.Equal(alpha, texel[3]);
        }
    }

    [Fact]
    public void A_mistake_that_was_taken_back_leaves_nothing_in_the_pack()
    {
        const string File = "settings/HalvaneSettings.json", Right = """{ "useHalvaneInputModule": false }""";
        Write(File, Right);
        Assert.Equal((true, ""), Bake());
        Write(File, """{ "lineHeightScale": 2 }""");
        Assert.False(Bake().Success);
        Write(File, Right);
        Assert.Equal((true, ""), Bake());
        Assert.Contains("useHalvaneInputModule", System.IO.File.ReadAllText(Path.Combine(Pack, File)));
    }

    [Theory]
    [InlineData("art/icons/a.svg", "<svg>\n<rect\n</svg>", "/content/art/icons/a.svg(3): error CONTENT: ")]
    [InlineData("art/icons/a.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\"\n data-border=\"1 2\" width=\"4\" height=\"4\"><rect width=\"4\" height=\"4\"/></svg>",
        "/content/art/icons/a.svg(2): error CONTENT: data-border takes 4 numbers.")]
    [InlineData("sounds/a.json", "{ \"layers\": [\n { \"notes\": \"C4 X9\" } ] }", "/content/sounds/a.json(2): error CONTENT: \"X9\" is no note")]
    [InlineData("quotes/campaign.en.txt", "# Remark\nno speaker", "/content/quotes/campaign.en.txt(2): error CONTENT: ")]
    [InlineData("masks/campaign.en.txt", "# Remark\n\nA cat sat.\nA c#t set.",
        "/content/masks/campaign.en.txt(4): error CONTENT: The mask is not of the saying above: at \"at.\" it has \"et.\".")]
    [InlineData("masks/campaign.en.txt", "A cat sat.\nA cat #at.", "/content/masks/campaign.en.txt(2): error CONTENT: Thinking is not enough")]
    [InlineData("masks/campaign.en.txt", "A cat sat.\nA c#t sat.", "/content/masks/campaign.en.txt(2): error CONTENT: The last word is given whole.")]
    [InlineData("quotes/campaign.en.txt", "Cat: A c<lock n=3>a</lock>t sat.", "/content/quotes/campaign.en.txt(1): error CONTENT: <lock n=3>a</lock> should be like")]
    [InlineData("quotes/campaign.en.txt", "Cat: A <hs>cat</fog> sat.", "/content/quotes/campaign.en.txt(1): error CONTENT: The tag at \"<hs>cat</fog> sat.\"")]
    [InlineData("quotes/campaign.en.txt", "Cat: A <trap>cat</trap> sat.", "/content/quotes/campaign.en.txt(1): error CONTENT: There is no tag \"trap\"")]
    [InlineData("quotes/campaign.en.txt", "Cat: A <curtain>cat</curtain> sat.", "/content/quotes/campaign.en.txt(1): error CONTENT: Each key needs its curtain")]
    [InlineData("quotes/campaign.en.txt", "Cat: What measurements.", "/content/quotes/campaign.en.txt(1): error CONTENT: \"measurements.\" is wider than the board")]
    [InlineData("translations/a.csv", "Key,English,German\na,One {0},Eins", "/content/translations/a.csv(2): error CONTENT: \"a\" has other places to fill in German")]
    [InlineData("translations/a.csv", "Key,English,Russian\na,{0} hint|{0} hints,{0} a|{0} b",
        "/content/translations/a.csv(2): error CONTENT: \"a\" has 2 forms for numbers in Russian, which has 3.")]
    [InlineData("translations/a.csv", "Key,English,German\nnew,In English at first\nb,One, two, three",
        "/content/translations/a.csv(3): error CONTENT: \"b\" has 3 texts for 2 languages.")]
    [InlineData("events/rivals.csv", "English\nJasper", "/content/events/rivals.csv(1): error CONTENT: At least 20 names, and none twice, are needed in English")]
    [InlineData("settings/NoSuchClass.json", "{}", "/content/settings/NoSuchClass.json(1): error CONTENT: No class is called \"NoSuchClass\".")]
    [InlineData("server/rules/nobody_listens.json", "[]", "/content/server/rules/nobody_listens.json(1): error CONTENT: No setting listens to the feature flag")]
    [InlineData("fonts/fonts.txt", "\nNone.ttf", "/content/fonts/fonts.txt(2): error CONTENT: ")]
    public void A_mistake_names_its_place(string file, string text, string mistake)
    {
        if (file.StartsWith("masks")) Write("quotes/campaign.en.txt", "Cat: A cat sat.");
        Write(file, text);
        var (success, mistakes) = Bake();
        Assert.StartsWith(mistake, mistakes);
        Assert.False(success);
    }

    [Theory]
    [InlineData("quotes/campaign.en.txt", "Cat: A cat sat.\nDog: A cat, sat!", "campaign.en.txt(2): error CONTENT: Line 1 says the same.")]
    [InlineData("quotes/secrets.en.txt", "Dog: A <lock n=1>c</lock>at sat.", "secrets.en.txt(1): error CONTENT: Line 1 of campaign.en.txt says the same.")]
    [InlineData("tutorial/English.txt", "Dog: A [c]at sat.", "English.txt(1): error CONTENT: Line 1 of campaign.en.txt says the same.")]
    [InlineData("tutorial/English.txt", "Dog: A [c]at sat up.", null)]
    public void Nobody_says_what_was_said_before(string file, string text, string? mistake)
    {
        Write("quotes/campaign.en.txt", "Cat: A cat sat.");
        Write(file, text);
        var checker = new TwinChecker();
        var found = Record.Exception(() => checker.Check(checker.Find(Path.Combine(m_folder, "content"))));
        Assert.Equal(mistake, found?.ToString().Split('/')[^1]);
    }
}
