/*
 * Draws the evening landscape, a looping shower of sparks and a grid of every sprite in the icon
 * atlas. Build loads the landscape and the spark by name, while Icons yields one node per sprite.
 * A sprite added to the atlas therefore appears without a change here.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class PicturesPage : UiComponent;

/// <summary>The menu's landscape and every icon, as the game draws them, with a shower of sparks.</summary>
sealed class PicturesTemplate : Template<PicturesPage>
{
    const int Columns = 8;

    protected override Node Build(PicturesPage page) => new("Pictures", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.Paper },
        new Node("Landscape", rect: UiRect.Box(756, 1120, 0, 606)) { new Image(Resources.Load<Sprite>("evening")) },
        Icons(),
        new Node("Sparks", rect: UiRect.Box(10, 10, 220, 560))
        {
            new ParticleSystem(new()
            {
                Sprite = Resources.Load<Sprite>("spark"), Rate = 40, IsLooping = true, Area = new(240, 240), IsRound = true, Life = (1, 2), Size = (16, 48),
                Speed = (20, 90), Spin = (-90, 90), Gravity = new(0, 30), SizeOverLife = new(new CurveKey(0, 0), new CurveKey(0.2f, 1), new CurveKey(1, 0)),
                StartColor = new ParticleColor { Mode = ParticleColorMode.TwoColors, ColorMin = Kit.Gold, ColorMax = Color.White },
            }),
        },
    };

    static IEnumerable<Node> Icons()
    {
        // Five colours against eight columns: each row starts with a different colour until the
        // sixth, so neighbours above and below differ.
        Color[] colors = [Kit.Ink, Kit.Teal, Kit.Gold, Kit.Coral, Kit.Plum];
        // Ordinal order by name keeps each icon in its place, whatever the order in the atlas or
        // the language of the system.
        var sprites = Resources.Load<SpriteAtlas>("icons")!.Sprites.OrderBy(sprite => sprite.Name, StringComparer.Ordinal);
        foreach (var (i, sprite) in sprites.Index())
        {
            // Pictures with colours of their own are shown as they are.
            var color = sprite.Name is "coin" or "bomb" ? Color.White : colors[i % colors.Length];
            // The column is i % 8 and the row i / 8 in whole numbers. Icon 10 is in column 2 of
            // row 1, at x = 252 - 441 = -189 and y = -110 - 140 = -250.
            yield return new Node(sprite.Name, rect: UiRect.Box(96, 96, i % Columns * 126 - 441, -110 - i / Columns * 140)) { new Image(sprite) { Color = color } };
        }
    }
}
