/*
 * Measures the contrast of colours on built screens and on palettes, and fails with a readable
 * list of the pairs that fall short. Screens are created from the templates that TemplateTests
 * supplies and searched by Contrast.FindFaults. Palettes come from the game's resources and from
 * the zipped bundles in the content folder, and FindFaults here compares their colours pair by
 * pair. Both tests expect an empty list, so a failure names what can't be read.
 */
using System.IO.Compression;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Player;

namespace Zarnock.Game.Tests.Ui;

/// <summary>Everything that is written can be read: on every screen, and on the boards of all palettes, also of those that come with an event.</summary>
public sealed class ContrastTests : IDisposable
{
    /// <summary>Less, and a cell that is lit can't be told from its board.</summary>
    const float Visible = 1.08f;

    readonly UiHost m_host = new();

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Templates may have constructors that aren't public, hence nonPublic.
    /// </summary>
    [Theory, MemberData(nameof(TemplateTests.Templates), MemberType = typeof(TemplateTests))]
    public void Words_stand_out_from_their_ground(Type template) =>
        Assert.Empty(Contrast.FindFaults(((ITemplate)Activator.CreateInstance(template, nonPublic: true)!).Create().Node));

    [Fact]
    public void Each_palette_shows_letters_numbers_and_keys_in_all_their_states()
    {
        var palettes = Resources.Load<PellorPaletteVisualConfigsContainer>(nameof(PellorPaletteVisualConfigsContainer))!.All.Concat(OfBooks()).ToList();
        // An empty list of palettes would have no faults either, so this makes sure that there was
        // something to check.
        Assert.True(palettes.Count > 10);
        Assert.Empty(palettes.SelectMany(FindFaults));
    }

    static IEnumerable<string> FindFaults(VelkPaletteVisualConfig palette)
    {
        var (ground, accent) = (palette.Find<ColorData>("ground_color")!.Color, palette.Find<ColorData>("accent_color")!.Color);
        // The hint colours are those of a newly made controller, the same for all palettes; the
        // cell colours belong to the palette.
        var (cell, hint) = (palette.CellVisualData, new CellHintSelectorController());
        (string Name, Color Color, Color Ground, float Least)[] pairs =
        [
            ("a letter just typed", cell.EnteredCellColor, ground, Contrast.Readable),
            ("what stands on a button", Color.White, accent, Contrast.Readable),
            ("a lit cell", Kit.Sky, ground, Visible),
            .. new[] { ground, Kit.Sky, hint.m_defaultData.BackgroundColor, hint.m_defaultData.MarkedColor }
                .Append(hint.m_tripleHintData.BackgroundColor).Append(hint.m_tripleHintData.MarkedColor)
                .SelectMany(place => new[] { ("a letter", cell.DefaultCellColor, place, Contrast.Readable), ("a number", cell.DefaultIndexColor, place, Contrast.Readable) }),
            .. palette.KeyboardData.KeyVisualDataList.Where(static key => key.SymbolStatus != EKeyStatus.Solved)
                .Select(static key => ($"a key that is {key.SymbolStatus}", key.TextColor, key.BackgroundColor, Contrast.Readable)),
        ];
        // The unrounded contrast is compared, so a lit cell at 1.079 is listed although it prints
        // as 1.08.
        return from pair in pairs
               let contrast = Contrast.Of(pair.Color, pair.Ground)
               where contrast < pair.Least
               select $"\"{palette.Id}\": {pair.Name}, {contrast:0.00}";
    }

    /// <summary>
    /// Palettes are read one at a time as the caller asks for them, and each archive is closed
    /// before the next is opened.
    /// </summary>
    static IEnumerable<VelkPaletteVisualConfig> OfBooks()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(Folders.Content, "server/Zarnock/Bundles"), "*.zip", SearchOption.AllDirectories))
        {
            using var archive = ZipFile.OpenRead(file);
            // Single demands exactly one entry of this name in the archive, in whatever folder;
            // none or two throw.
            using var style = new StreamReader(archive.Entries.Single(static entry => entry.Name == "StyleConfig.txt").Open());
            // Whatever the config asks the function for is answered with null, which is enough
            // here because colours alone are compared.
            yield return PaletteJson.Read(style.ReadToEnd())!.ToConfig(static _ => null);
        }
    }
}
