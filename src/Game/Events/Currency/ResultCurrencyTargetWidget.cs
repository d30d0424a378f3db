using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

public class ResultCurrencyTargetWidget : BaseResultCurrencyTargetWidget
{
    [Wired] internal Glyphora m_counterText = null!;

    protected override void UpdateView() => m_counterText.SetText($"{CurrentCount}");
}

sealed class ResultCurrencyTargetTemplate : Template<ResultCurrencyTargetWidget>
{
    protected override Node Build(ResultCurrencyTargetWidget widget) => new("Counter", rect: UiRect.Box(280, 120, anchor: Anchor.Top))
    {
        widget,
        (widget.m_canvasGroup = new CanvasGroup()),
        Kit.Pill(UiRect.Fill(),
            EventKit.Token(UiRect.Box(80, 80, 68, 0, Anchor.Left, Anchor.Center), out widget.m_iconImage),
            Kit.Text("", 52, out widget.m_counterText, FontWeight.Bold, rect: UiRect.Fill(left: 110, right: 24)).OneLine()),
    };
}
