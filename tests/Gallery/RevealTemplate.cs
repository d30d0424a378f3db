/*
 * Lays out one row of text for each reveal handler, with its letters held at fixed stages, and
 * below these three longer texts that are revealed up to a fixed word or line. Build makes the
 * handlers, Frozen wraps a handler in a RevealModifier, and Text ties the modifier to the tag r,
 * so that the label before the tag stays as it is. Nothing here moves a front or a clock: progress
 * comes from a letter's place, or from the fixed Front.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class RevealPage : UiComponent;

/// <summary>Each way in which letters come, from its end at the left to its beginning at the right; below them, texts that are folded up.</summary>
sealed class RevealTemplate : Template<RevealPage>
{
    /// <summary>
    /// Ends with a space, so that it can be repeated or followed by more words without two of them
    /// running together.
    /// </summary>
    const string Saying = "The sea keeps no calendar, yet it is never late, and the ferry keeps two of them. ";

    protected override Node Build(RevealPage page)
    {
        // Twenty rows, 84 apart and 70 high, end at 1706, and the next text starts at 1760. One
        // more handler would reach down to 1790 and run into it.
        RevealHandler[] handlers =
        [
            new FadeRevealHandler(), new ScaleRevealHandler(), new SlideRevealHandler(), new SpinRevealHandler(), new TintRevealHandler(),
            new PopRevealHandler(), new DropRevealHandler(), new DominoRevealHandler(), new FlipRevealHandler(), new StretchRevealHandler(),
            new SwingRevealHandler(), new SpiralRevealHandler(), new BurstRevealHandler(), new ShakeRevealHandler(), new GlitchRevealHandler(),
            new RainRevealHandler(), new WaveRevealHandler(), new SkewRevealHandler(), new ChaosRevealHandler(),
            CompositeRevealHandler.Of(0.25f, new SlideRevealHandler(), new SkewRevealHandler { Duration = 0.15f }),
        ];
        // A label is the type's name less the 13 letters of RevealHandler, so FadeRevealHandler
        // gives Fade. A handler's class name must end that way, and one shorter than 13 letters
        // would throw. In the last text, ReserveFor and the #more in the markup must stay the same
        // word.
        return new("Reveal", rect: UiRect.Fill())
        {
            page,
            new Shape { Color = Kit.CardColor },
            handlers.Select((handler, i) => Text($"{handler.GetType().Name[..^nameof(RevealHandler).Length]}: <r>the harbour lights come on</r>", 40 + i * 84, 70,
                Frozen(handler))),
            Text($"<r>{Saying}</r>The end.", 1760, 120, new() { Unit = TextUnit.Word, Front = UnitValue.Absolute(5) }),
            Text($"<r>{Saying}</r>The end.", 1910, 70, new() { Unit = TextUnit.Word, Front = UnitValue.Absolute(5), Collapse = true }),
            Text($"<r>{Saying}{Saying}{Saying}</r><upper #more>… read more</upper>", 2010, 190,
                new() { Unit = TextUnit.Line, Front = UnitValue.Absolute(2), Collapse = true, ReserveFor = "more" }),
        };
    }

    /// <summary>Shows each letter at a moment of its own.</summary>
    static RevealModifier Frozen(RevealHandler handler)
    {
        var reveal = new RevealModifier();
        // Puts a progress of its own in place of the one it is given: ordinal 0 of 30 gets 1,
        // ordinal 15 gets 0.5. The cast keeps the division from dropping its fraction.
        reveal.GlyphRevealing += info => handler.Apply(info.WithProgress(1 - (float)info.ordinal / info.count));
        return reveal;
    }

    static Node Text(string markup, float top, float height, RevealModifier reveal)
    {
        var text = new Glyphora { Text = markup, FontSize = 44, Font = Kit.Font(FontWeight.SemiBold), Color = Kit.Plum };
        text.Styles.Add(Style.Tag(reveal, "r"));
        text.Styles.Add(Style.Tag(new UppercaseModifier(), "upper"));
        // Offsets from the top left anchor grow upwards, so the distance down the page is negated.
        return new("Text", rect: UiRect.Box(1000, height, 40, -top, Anchor.TopLeft)) { text };
    }
}
