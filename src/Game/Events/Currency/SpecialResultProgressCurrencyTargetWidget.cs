using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>The bar of an event whose tokens open the pieces of a puzzle: at its end waits the next piece.</summary>
public sealed class SpecialResultProgressCurrencyTargetWidget : ResultProgressCurrencyTargetWidget
{
    [Wired] internal SpecialEventPuzzleWidget m_specialEventPuzzleWidget = null!;

    protected override void InitVisual(EventVisualConfigItem visual)
    {
        base.InitVisual(visual);
        m_specialEventPuzzleWidget.Initialize(visual);
    }
}

/// <summary>A piece of a puzzle, whose halves have the colours of an event.</summary>
public sealed class SpecialEventPuzzleWidget : UiComponent
{
    /// <summary>Nobody overlooks a colour that is missing.</summary>
    static readonly Color s_missing = Color.Hex("FF00FF");

    [Wired] internal Graphic m_puzzleUpImage = null!, m_puzzleDownImage = null!;
    internal string m_puzzleUpKey = "puzzle_up_color", m_puzzleDownKey = "puzzle_down_color";

    public void Initialize(EventVisualConfigItem visual)
    {
        m_puzzleUpImage.Color = visual.GetColorItem(m_puzzleUpKey)?.Color ?? s_missing;
        m_puzzleDownImage.Color = visual.GetColorItem(m_puzzleDownKey)?.Color ?? s_missing;
    }
}

sealed class SpecialResultProgressCurrencyTargetTemplate : Template<SpecialResultProgressCurrencyTargetWidget>
{
    protected override Node Build(SpecialResultProgressCurrencyTargetWidget widget)
    {
        var (upper, lower) = (Kit.Icon("puzzle-upper", UiRect.Fill(), Color.White), Kit.Icon("puzzle-lower", UiRect.Fill(), Color.White));
        var piece = widget.m_specialEventPuzzleWidget = new() { m_puzzleUpImage = upper.GetComponent<Graphic>()!, m_puzzleDownImage = lower.GetComponent<Graphic>()! };
        return ResultProgressCurrencyTargetTemplate.Of(widget, right: 140, new Node("Piece", rect: UiRect.Box(88, 88, -30, anchor: Anchor.Right)) { piece, upper, lower });
    }
}
