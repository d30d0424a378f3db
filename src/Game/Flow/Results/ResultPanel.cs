using R3;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

public sealed class ResultPanelData(SessionArgs args) : UIPanelData
{
    public SessionArgs Args => args;
}

/// <summary>Widgets of which each comes when the one before it has gone.</summary>
public sealed class ResultWidgetQueue(params UiAnimatedWidget[] widgets)
{
    internal readonly UiAnimatedWidget[] m_resultWidgetItems = widgets;
}

/// <summary>Kept for its name: players meet the <c>EndlessWinPanel</c> and its kin. Shows how a level went.</summary>
public sealed class ResultPanel : UiPanel<ResultPanelData>
{
    internal ResultWidgetQueue[] m_resultWidgetQueues = [];

    public SubscribersContainer Subscribers { get; } = new();

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        HideWidgets();
        foreach (var queue in m_resultWidgetQueues) ShowQueue(queue, Data!.Args);
    }

    public override void HidePanel(bool hideInstant)
    {
        Subscribers.FreeAllSubscribers();
        HideWidgets();
        base.HidePanel(hideInstant);
    }

    void ShowQueue(ResultWidgetQueue queue, SessionArgs session)
    {
        var widgets = Array.FindAll(queue.m_resultWidgetItems, widget => widget.RequiredPanelDataType is not { } type || session.GetWidgetArgs(type) is not null);
        for (var i = 1; i < widgets.Length; i++)
        {
            var (previous, next) = (widgets[i - 1], widgets[i]);
            next.Node.ActiveSelf = false;
            Subscribers.Subscribe(previous.IsShowed.Skip(1).Where(static isShowed => !isShowed), _ =>
            {
                Subscribers.FreeSubscribers(previous);
                Show(next, session);
            }, previous);
        }
        // The first may have nothing to show and go at once: the others wait for it already.
        if (widgets.Length > 0) Show(widgets[0], session);
    }

    void HideWidgets()
    {
        foreach (var widget in m_resultWidgetQueues.SelectMany(queue => queue.m_resultWidgetItems).Where(widget => widget.Node.ActiveSelf)) widget.HideWidget(immediate: true);
    }

    static void Show(UiAnimatedWidget widget, SessionArgs session)
    {
        widget.Node.ActiveSelf = true;
        widget.ShowWidget(widget.RequiredPanelDataType is { } type ? session.GetWidgetArgs(type) : null);
    }
}
