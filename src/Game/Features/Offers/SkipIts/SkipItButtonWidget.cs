/*
 * Builds a button with a label and a price box, whose one text holds either a number of skip-its
 * or the word for free. Create leaves that text empty, so its caller has to set one of the two
 * states afterwards.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>Pays by skip-its. It shows their price, or that this time is free.</summary>
public sealed class SkipItButtonWidget : UIButtonWidget, IPrice
{
    [Wired] internal Glyphora m_skipItsCountSource = null!;

    /// <summary>
    /// Starts true, and SetFreeSkipItState makes it false, as a free use has no price to ask.
    /// </summary>
    public bool IsAsked { get; private set; } = true;

    /// <param name="text">What it does, as a term.</param>
    public static Node Create(UiRect rect, string text, out SkipItButtonWidget widget)
    {
        var price = Kit.Box(UiRect.Box(230, 96, -36, anchor: Anchor.Right), Kit.PlumEdge, Corners.Round,
            Kit.Icon("skip", UiRect.Box(60, 60, 22, anchor: Anchor.Left), Color.White),
            Kit.Text("", 48, out var count, FontWeight.Bold, Color.White, UiRect.Fill(left: 88, right: 18)).OneLine());
        var label = Kit.Text(text, 52, FontWeight.Bold, Color.White, UiRect.Fill(left: 40, right: 280)).OneLine();
        var button = Kit.RaisedButton(rect, Kit.Plum, Kit.PlumEdge, out _, label, price).With(out widget);
        // The text is made before the widget, which comes out with the finished button, so the two
        // are joined here.
        widget.m_skipItsCountSource = count;
        return button;
    }

    public void SetSkipItsCounter(int count) => m_skipItsCountSource.SetText($"{count}");

    public void SetFreeSkipItState()
    {
        IsAsked = false;
        m_skipItsCountSource.SetText(Terms.Translate("offer.free"));
    }
}
