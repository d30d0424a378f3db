/*
 * Checks that the palettes in the game settings have enough contrast to be read, and that a
 * palette set by id reaches the graphics of a screen. The second test builds its own container,
 * loader and module, so it does not depend on the shipped palettes. There the module picks the
 * config, and the binders container hands its colours to the boxes registered in the same node.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Player;

namespace Zarnock.Game.Tests.Ui;

public sealed class PaletteTests : IDisposable
{
    readonly UiHost m_host = new();

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData("")]
    [InlineData("Easy")]
    [InlineData("Hard")]
    [InlineData("VeryHard")]
    [InlineData("MasterMind")]
    [InlineData("daily_task")]
    [InlineData("SolitaireEndless")]
    public void Every_level_is_readable_in_its_own_colours(string id)
    {
        var palette = GameSettings.Get<PellorPaletteVisualConfigsContainer>().GetVisualConfig(id)!;
        var ground = palette.Find<ColorData>("ground_color")!.Color;
        // The ground colour is the common partner for cells and their numbers, so changing it
        // moves both ratios. The accent is measured against white instead.
        Assert.True(Contrast.Of(ground, palette.CellVisualData.DefaultCellColor) >= 7);
        // Numbers are large.
        Assert.True(Contrast.Of(ground, palette.CellVisualData.DefaultIndexColor) >= 4);
        Assert.True(Contrast.Of(Color.White, palette.Find<ColorData>("accent_color")!.Color) >= 4.5);
        // Keys that are still needed.
        foreach (var status in (EKeyStatus[])[EKeyStatus.Default, EKeyStatus.Used])
        {
            var key = palette.KeyboardData.GetKeyVisualData(status)!;
            Assert.True(Contrast.Of(key.BackgroundColor, key.TextColor) >= 4.5);
        }
        // Solved keys need an entry but no minimum contrast.
        Assert.NotNull(palette.KeyboardData.GetKeyVisualData(EKeyStatus.Solved));
    }

    [Fact]
    public void Screens_take_the_colours_of_the_palette_they_are_given()
    {
        var updates = 0;
        var configs = new PellorPaletteVisualConfigsContainer();
        configs.AddConfig(new() { Id = "Hard", ColorDataList = { new() { Id = "ground", Color = Color.Hex("AA0000") } } });
        // Same id as the config before. The first one added wins, as the AA0000 expected below
        // shows.
        configs.AddConfig(new() { Id = "Hard", ColorDataList = { new() { Id = "ground", Color = Color.Hex("00AA00") } } });
        var module = new PellorPaletteModule(new PellorPaletteLoader(configs));
        module.PaletteUpdated.Subscribe(_ => updates++);
        module.SetPalette("Hard");
        // Setting the palette that is already current must not notify again, so the count stays at
        // 1. Subscribing alone brings no call either.
        module.SetPalette("Hard");
        Assert.Equal(1, updates);

        var binders = new PellorPaletteBindersContainer();
        // One box asks for "ground" and the other for "Ground". Ids are case-sensitive, so the
        // second finds no entry and keeps Kit.Paper.
        var (known, unknown) = (Kit.Box(UiRect.Fill(), Kit.Paper), Kit.Box(UiRect.Fill(), Kit.Paper));
        Scene.Active.Add(new Node("Screen") { binders, known.Colored("ground", alpha: 0.5f), unknown.Colored("Ground") });
        binders.Initialize(module.GetCurrentVisualConfig());
        // Whatever comes back for an unknown id must leave the colours applied before it in place.
        binders.Initialize(module.GetVisualConfig("of no event"));
        Assert.Equal((Color.Hex("AA0000").WithAlpha(0.5f), Kit.Paper), (known.GetComponent<Graphic>()!.Color, unknown.GetComponent<Graphic>()!.Color));
        module.ResetPalette();
        Assert.Same(configs.GetDefaultVisualConfig(), module.GetCurrentVisualConfig());
    }
}
