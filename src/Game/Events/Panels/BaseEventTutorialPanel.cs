using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

public sealed class BaseEventTutorialPanelData : UIPanelData
{
    /// <summary>False has the player go through all of it.</summary>
    public bool ShowCloseButton { get; init; } = true;

    /// <summary>The name of the event.</summary>
    public string TutorialDetails { get; init; } = "";

    public Action? OnEventPanelHide { get; set; }
}

/// <summary>Explains an event, and tells who opened it when it closes.</summary>
public abstract class BaseEventTutorialPanel : UiPanelAnimated<BaseEventTutorialPanelData>, ILevelPresentation
{
    protected virtual void OnClosePanel()
    {
        var closed = Data?.OnEventPanelHide;
        Data?.OnEventPanelHide = null;
        closed?.Invoke();
        InvokeHidePanel();
    }
}

/// <summary>The rules of an event with tokens, on one page.</summary>
public class RegularEventTutorialPanel : BaseEventTutorialPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    internal Image? m_tokenImage;
    internal Glyphora? m_rulesText;

    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] EventVisualController VisualController { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_tokenImage?.Sprite = VisualController.GetVisualConfig(Data!.TutorialDetails)?.CurrencyInGameIcon;
        m_rulesText?.SetText(Terms.Translate(Events.GetLocalizationKey(Data!.TutorialDetails, "rules_key")));
        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel());
    }
}

sealed class RegularEventTutorialPanelTemplate : Template<RegularEventTutorialPanel>
{
    protected override Node Build(RegularEventTutorialPanel panel) => Of(panel);

    /// <param name="more">Stands below the rules.</param>
    public static Node Of(RegularEventTutorialPanel panel, params IEnumerable<Node> more)
    {
        var ok = Kit.MainButton("event.got_it", out var button).With(out panel.m_closeButton);
        ok.Add(new BackKey(button));
        var word = EventKit.Word("SH NE", tokenAt: 2, EventKit.Token(UiRect.Box(92, 92, 0, 40), out panel.m_tokenImage));
        var rules = Kit.Message(out panel.m_rulesText, size: 40);
        return Kit.Popup(panel, [Kit.Title("event.how"), EventKit.Stage(UiRect.Box(100, 330), word), rules, .. more, ok]).AboveEventPanels(panel);
    }
}
