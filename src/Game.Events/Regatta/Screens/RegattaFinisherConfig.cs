using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Regatta;

/// <summary>While a race runs, it is what a won level has to tell.</summary>
public sealed class RegattaFinisherConfig : AbstractFinisherConfig
{
    [Inject] readonly RegattaController m_controller = null!;
    [Inject] readonly Container m_container = null!;

    public RegattaFinisherConfig() => Priority = 10;

    public override bool CanShowFinisher() => m_controller.IsRaceShownInResult;

    public override AbstractFinisherWidget CreateFinisher(Node parent)
    {
        var widget = m_container.Instantiate(Template.Of<RegattaFinisherTemplate>(), parent);
        widget.Initialize();
        return widget;
    }
}

sealed class RegattaFinisherTemplate : Template<RegattaFinisherWidget>
{
    protected override Node Build(RegattaFinisherWidget widget) => new("Regatta", rect: UiRect.Box(920, 112))
    {
        widget, (widget.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }), Kit.Pill(UiRect.Fill()),
        Kit.Text("", 32, out widget.m_progressField, FontWeight.Bold, Kit.Teal.WithAlpha(0), UiRect.Box(230, 60, 36, anchor: Anchor.Left)).OneLine(),
    };
}
