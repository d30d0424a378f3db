/*
 * Checks that the static project settings reach the places that use them, announce their changes
 * and refuse values that can not be. The constructor installs settings read from JSON and only
 * then subscribes, so the list of changes starts empty. Dispose unsubscribes before it removes the
 * settings, as both the event and the instance outlive the test.
 */
using Zarnock.Engine.Assets;

namespace Halvane.Tests;

public sealed class GlyphoraSettingsTests : IDisposable
{
    readonly List<StateMember> changes = [];

    public GlyphoraSettingsTests()
    {
        GlyphoraSettings.SetInstance(
            SettingsReader.Read<GlyphoraSettings>("""{ "lineHeightScale": 1.2, "language": "ja", "dictionaries": null }"""u8, "settings.json"));
        GlyphoraSettings.Changed += Note;
    }

    public void Dispose()
    {
        GlyphoraSettings.Changed -= Note;
        GlyphoraSettings.SetInstance(null);
    }

    void Note(in StateChange change) => changes.Add(change.Member);

    [Fact]
    public void Changes_take_effect_and_are_told_once()
    {
        Assert.Equal(1.2f, LayoutSettings.Default.lineHeightScale);
        // This rounds to the same float as 1.2f, so no change is told; the one LineHeightScale in
        // the list comes from 1.5f.
        GlyphoraSettings.LineHeightScale = 1.2000001f;
        GlyphoraSettings.LineHeightScale = 1.5f;
        Assert.Equal(1.5f, LayoutSettings.Default.lineHeightScale);
        GlyphoraSettings.Language = null!;
        GlyphoraSettings.Language = "";
        // This takes effect on EmojiFont at once, yet it does not appear among the changes below.
        GlyphoraSettings.EmojiDisabled = true;
        Assert.True(EmojiFont.Disabled);
        Assert.Equal([GlyphoraSettings.Members.LineHeightScale, GlyphoraSettings.Members.Language], changes);
    }

    [Fact]
    public void Nothing_of_them_stays_when_they_go()
    {
        (int, int, bool, bool, bool, LineHeightMode, float) InPlace() => (
            GlyphAtlas.GetInstance(GlyphoraRenderMode.SDF).PageResolution, GlyphAtlas.GetInstance(GlyphoraRenderMode.MSDF).PageResolution,
            SystemFont.Disabled, EmojiFont.Disabled, Cursors.Disabled, LayoutSettings.Default.lineHeightMode, LayoutSettings.Default.lineHeightScale);

        // InPlace reads the atlases, fonts, cursors and layout defaults instead of the settings,
        // so it shows that values are carried there and that removing the settings brings the
        // defaults back.
        GlyphoraSettings.SetInstance(SettingsReader.Read<GlyphoraSettings>("""
            {
              "sdfAtlasSize": "Size1024", "msdfAtlasSize": "Size1024", "systemFontDisabled": true, "emojiDisabled": true, "cursorDisabled": true,
              "lineHeightMode": "Primary", "lineHeightScale": 2
            }
            """u8, "settings.json"));
        Assert.Equal((1024, 1024, true, true, true, LineHeightMode.Primary, 2), InPlace());
        GlyphoraSettings.SetInstance(null);
        Assert.Equal((2048, 2048, false, false, false, LineHeightMode.Scaled, 1.4f), InPlace());
    }

    [Fact]
    public void What_can_not_be_is_refused_and_the_old_value_holds()
    {
        Assert.Throws<ArgumentOutOfRangeException>(() => GlyphoraSettings.SdfAtlasSize = (GlyphAtlasSize)512);
        Assert.Equal(GlyphAtlasSize.Size2048, GlyphoraSettings.SdfAtlasSize);
        Assert.Throws<ArgumentOutOfRangeException>(() => GlyphoraSettings.VirtualizationThreshold = 0);
        // The list throws on a null entry and does not keep it, as the next line shows.
        Assert.Throws<InvalidOperationException>(() => GlyphoraSettings.Dictionaries.Add(null!));
        Assert.Empty(GlyphoraSettings.Dictionaries);
    }

    [Fact]
    public void The_commands_of_the_project_are_single_ones_each_once()
    {
        // The JSON of the constructor names no commands, so these four are the defaults.
        var commands = GlyphoraSettings.Commands;
        Assert.Equal([typeof(CutCommand), typeof(CopyCommand), typeof(PasteCommand), typeof(SelectAllCommand)], commands.Select(command => command.GetType()));
        Assert.Contains("list the commands themselves", Assert.Throws<InvalidOperationException>(() => commands.Add(new ProjectCommands())).Message);
        Assert.ThrowsAny<Exception>(() => commands.Add(null!));
        Assert.ThrowsAny<Exception>(() => commands.Add(commands[0]));
        // The three refused additions have neither changed the list nor told of a change.
        Assert.Equal((4, 0), (commands.Count, changes.Count));

        commands.RemoveAt(0);
        GlyphoraSettings.IOSMenu = TextMenuPresentation.SystemMenu;
        GlyphoraSettings.Paints = new();
        Assert.Equal([GlyphoraSettings.Members.Commands, GlyphoraSettings.Members.IOSMenu, GlyphoraSettings.Members.Paints], changes);
    }

    [Fact]
    public void Without_settings_the_lists_are_empty_and_stay_so()
    {
        GlyphoraSettings.SetInstance(null);
        // Adding does not throw here, but the entry is gone when the list is read again.
        GlyphoraSettings.Commands.Add(new CutCommand());
        Assert.Empty(GlyphoraSettings.Commands);
    }

    [Fact]
    public void A_picture_is_found_by_the_name_it_has_now_in_any_case_and_the_later_one_wins()
    {
        InlineSprite first = new() { Name = "star" }, second = new() { Name = "Star" }, nameless = new();
        var sprites = new GlyphoraSprites();
        foreach (var entry in (InlineSprite[])[first, null!, second, nameless]) sprites.Entries.Add(entry);
        InlineSprite? Find(string? name) => sprites.TryGet(name, out var found) ? found : null;
        var told = 0;
        // Subscribed only after the entries are in, so the count covers the renaming alone.
        sprites.Changed += (_, in change) => told += change.AffectsResolution ? 1 : 0;

        // The later "Star" wins over "star", and a null name finds the sprite without one. Count
        // includes the null entry, while Enumerate passes over it: 4 against 3.
        Assert.Equal((second, nameless, 4, 3), (Find("STAR"), Find(null), sprites.Count, sprites.Enumerate().Count()));
        // Once the later sprite has another name, "STAR" falls back to the first one, so names are
        // not fixed when an entry is added.
        second.Name = "moon";
        Assert.Equal((first, second, null, 1), (Find("STAR"), Find("Moon"), Find("sun"), told));
    }

    [Fact]
    public void The_words_of_a_dictionary_count_as_soon_as_it_is_there()
    {
        Assert.False(SharedPipelineComponents.WordSegmentation.HasSegmenters);
        var dictionary = new WordSegmentationDictionary();
        // One word, the letter ก.
        int[] words = [0x32445357, 2, 1, 0, 1, -1, 1, 0, 1, 0x0E01, 1];
        var data = System.Runtime.InteropServices.MemoryMarshal.AsBytes<int>(words).ToArray();
        dictionary.SetCompiledData(UnicodeScript.Thai, data);
        GlyphoraSettings.Dictionaries.Add(dictionary);
        Assert.True(SharedPipelineComponents.WordSegmentation.HasSegmenters);

        using var text = new LaidText { Width = 10 };
        // A width of 10 is far less than a letter at size 100, so the line breaks wherever it may.
        // The break list has one entry more than there are codepoints: before the first, between
        // the two, and at the end.
        Assert.Equal(["ก", "ข"], text.Lay("กข").Lines);
        Assert.Equal([LineBreakType.None, LineBreakType.Optional, LineBreakType.Mandatory], text.buffers.breakOpportunities.Span.ToArray());

        // A refused script must leave the dictionary and its segmenter as they were.
        Assert.Throws<InvalidOperationException>(() => dictionary.SetCompiledData(UnicodeScript.Common, data));
        Assert.Equal((UnicodeScript.Thai, true), (dictionary.Script, SharedPipelineComponents.WordSegmentation.HasSegmenter(UnicodeScript.Thai)));

        // One that came with the program gets other words.
        var shipped = new WordSegmentationDictionary(UnicodeScript.Lao, "none");
        GlyphoraSettings.Dictionaries.Add(shipped);
        // The dictionary is already in the list, so the new script has to reach the shared
        // segmentation without its being added again.
        shipped.SetCompiledData(UnicodeScript.Khmer, data);
        Assert.Equal((true, data), (SharedPipelineComponents.WordSegmentation.HasSegmenter(UnicodeScript.Khmer), shipped.ReadData()));
        // The segmentation is shared by all texts, so the words must go with their dictionaries.
        GlyphoraSettings.Dictionaries.Clear();
        Assert.False(SharedPipelineComponents.WordSegmentation.HasSegmenters);
    }
}
