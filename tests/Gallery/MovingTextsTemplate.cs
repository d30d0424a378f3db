/*
 * Shows fifteen lines of text, each with one modifier that moves or changes the part between its m
 * tags. Build pairs each modifier with its markup, and Text ties the two together. Reacting
 * prepares the last two samples, a link and a spoiler, whose colour follows the state of a range.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class MovingTextsPage : UiComponent;

/// <summary>Texts that move by themselves, and two that answer the mouse and the keys.</summary>
sealed class MovingTextsTemplate : Template<MovingTextsPage>
{
    protected override Node Build(MovingTextsPage page)
    {
        (BaseModifier Modifier, string Markup)[] samples =
        [
            (new WaveModifier { Amplitude = new(0, 10) }, "<m>A wave along the line</m>"),
            (new WobbleModifier(), "<m>Letters that wobble</m>"),
            (new PulseModifier(), "<m>Letters with a pulse</m>"),
            (new BounceModifier { Amplitude = 20 }, "<m>Letters that hop and hop</m>"),
            (new ShakeModifier { Amplitude = 3 }, "<m>Letters that shake</m>"),
            (new FloatModifier { Amplitude = 10 }, "<m>Letters afloat</m>"),
            (new PendulumModifier(), "<m>Letters on nails</m>"),
            (new SpinModifier(), "<m>Letters that spin</m>"),
            (new DeformModifier { Amplitude = 0.05f }, "<m>Seen under water</m>"),
            (new GlitchModifier { Intensity = 1, Split = 5 }, "<m>A poor line to the island</m>"),
            (new ScrambleModifier { Progress = 0.5f }, "<m>HALF OF IT IS DECODED</m>"),
            (new RollingModifier { Roll = 1.6f }, "High water: <m>12:48:07</m>"),
            (new MarqueeModifier { Phase = 9, Fade = UnitValue.Em(1) }, "<m>The ferry leaves at noon, or when the baker is done.</m>"),
            (Reacting(new LinkModifier { AutoOpenUrl = false }, null, Kit.Teal, Kit.Coral), "To the <m=pier>pier</m> or the <m=tower>tower</m>"),
            (Reacting(new SpoilerModifier(), new SpoilerConcealedRangeStateSelector(), Kit.Ink, Kit.CardColor), "Click to see who: <m>the Tailor</m>!"),
        ];
        // Lines are 110 high and 148 apart, which leaves gaps of 38. The first is at y = -50 and
        // the last, i = 14, at -50 - 2072 = -2122, so a further sample needs another 148 below.
        return new("MovingTexts", rect: UiRect.Fill())
        {
            page,
            new Shape { Color = Kit.CardColor },
            samples.Select((sample, i) => new Node("Text", rect: UiRect.Box(1000, 110, 40, -50 - 148 * i, Anchor.TopLeft)) { Text(sample.Markup, sample.Modifier) }),
        };
    }

    /// <summary>Changes colour while a selector matches; without one, under the mouse or the focus.</summary>
    static CompositeModifier Reacting(InteractiveModifierBase interactive, RangeStateSelector? selector, Color usual, Color matching)
    {
        var (color, change, either) = (new ColorModifier { Color = (Color32)usual }, new ParameterChange(), new AnyRangeStateSelector());
        // Hover and focus are two selectors under one that matches if any of them does. Requiring
        // both signals in a single selector would be a different condition.
        either.Selectors.Add(new InteractionRangeStateSelector { Required = InteractionSignalMask.Hovered });
        either.Selectors.Add(new InteractionRangeStateSelector { Required = InteractionSignalMask.Focused });
        // The rule changes the colour parameter of this very modifier. For the spoiler the
        // matching colour is Kit.CardColor, the page's background, so the concealed word blends
        // into it.
        change.SetTarget(color, ColorModifier.Param.Color, (Color32)matching);
        // A selector passed in replaces the pair for hover and focus; it isn't added to them.
        var rule = new RangeStateRule { Selector = selector ?? either, Playback = new TransitionPlayback() };
        rule.Changes.Add(change);
        interactive.Rules.Add(rule);
        // Joined into one, so that a single tag applies both the interaction and the colour it
        // changes to the same range.
        return new CompositeModifier(interactive, color);
    }

    static Glyphora Text(string markup, BaseModifier modifier)
    {
        // RaycastTarget lets the text receive the mouse, which the link and the spoiler need.
        // Wrapping is off, so each sample keeps to its one line.
        var text = new Glyphora { Text = markup, FontSize = 72, Font = Kit.Font(FontWeight.SemiBold), Color = Kit.Ink, WordWrap = false, RaycastTarget = true };
        // Each text has its own styles, so the same tag m can stand for a different modifier in
        // each.
        text.Styles.Add(Style.Tag(modifier, "m"));
        return text;
    }
}
