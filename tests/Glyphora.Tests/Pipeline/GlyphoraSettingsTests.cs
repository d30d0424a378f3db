using System.Text;
using Zarnock.Engine.Assets;

namespace Halvane.Tests;

public sealed class GlyphoraSettingsTests : IDisposable
{
    readonly List<StateMember> changes = [];

    public GlyphoraSettingsTests()
    {
        GlyphoraSettings.SetInstance(SettingsReader.Read<GlyphoraSettings>(Encoding.UTF8.GetBytes("""{ "lineHeightScale": 1.2, "language": "ja" }"""), "settings.json"));
        GlyphoraSettings.Changed += Note;
    }

    public void Dispose()
    {
        GlyphoraSettings.Changed -= Note;
        GlyphoraSettings.SetInstance(new());
        GlyphoraSettings.SetInstance(null);
    }

    void Note(in StateChange change) => changes.Add(change.Member);

    [Fact]
    public void Changes_take_effect_and_are_told_once()
    {
        Assert.Equal(1.2f, LayoutSettings.Default.lineHeightScale);
        GlyphoraSettings.LineHeightScale = 1.2000001f;
        GlyphoraSettings.LineHeightScale = 1.5f;
        Assert.Equal(1.5f, LayoutSettings.Default.lineHeightScale);
        GlyphoraSettings.Language = null!;
        GlyphoraSettings.Language = "";
        GlyphoraSettings.EmojiDisabled = true;
        Assert.True(EmojiFont.Disabled);
        Assert.Equal([GlyphoraSettings.Members.LineHeightScale, GlyphoraSettings.Members.Language], changes);
    }

    [Fact]
    public void What_can_not_be_is_refused_and_the_old_value_holds()
    {
        Assert.Throws<ArgumentOutOfRangeException>(() => GlyphoraSettings.SdfAtlasSize = (GlyphAtlasSize)512);
        Assert.Equal(GlyphAtlasSize.Size2048, GlyphoraSettings.SdfAtlasSize);
        Assert.Throws<ArgumentOutOfRangeException>(() => GlyphoraSettings.VirtualizationThreshold = 0);
        Assert.Throws<InvalidOperationException>(() => GlyphoraSettings.Dictionaries.Add(null!));
        Assert.Empty(GlyphoraSettings.Dictionaries);
    }

    [Fact]
    public void The_words_of_a_dictionary_count_as_soon_as_it_is_there()
    {
        Assert.False(SharedPipelineComponents.WordSegmentation.HasSegmenters);
        var dictionary = new WordSegmentationDictionary();
        // One word, the letter ก.
        int[] words = [0x32445357, 2, 1, 0, 1, -1, 1, 0, 1, 0x0E01, 1];
        dictionary.SetCompiledData(UnicodeScript.Thai, System.Runtime.InteropServices.MemoryMarshal.AsBytes<int>(words).ToArray());
        GlyphoraSettings.Dictionaries.Add(dictionary);
        Assert.True(SharedPipelineComponents.WordSegmentation.HasSegmenters);

        using var text = new LaidText { Width = 10 };
        Assert.Equal(["ก", "ข"], text.Lay("กข").Lines);
        Assert.Equal([LineBreakType.None, LineBreakType.Optional, LineBreakType.Mandatory], text.buffers.breakOpportunities.Span.ToArray());
        GlyphoraSettings.Dictionaries.Clear();
        Assert.False(SharedPipelineComponents.WordSegmentation.HasSegmenters);
    }
}
