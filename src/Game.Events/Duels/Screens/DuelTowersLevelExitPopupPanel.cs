using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

/// <param name="onResultAction">Told whether the player gives up.</param>
public sealed class DuelTowersLevelExitPopupPanelData(Action<bool> onResultAction) : UIPanelData
{
    Action<bool>? m_onResultAction = onResultAction;

    /// <summary>The first answer counts.</summary>
    public void FireResultAction(bool result)
    {
        var answer = m_onResultAction;
        m_onResultAction = null;
        answer?.Invoke(result);
    }
}

/// <summary>Asks whether a duel is to be given up. The opponent waits for the answer.</summary>
public sealed class DuelTowersLevelExitPopupPanel : UiPanelAnimated<DuelTowersLevelExitPopupPanelData>, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_confirmButton = null!, m_cancelButton = null!;
    [Wired] internal Glyphora m_messageText = null!;

    [Inject] EnergyController Energy { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_messageText.SetText(Terms.Translate(Energy.IsInfinityLife ? "duel.give_up_free" : "duel.give_up_costs"));
        Subscribe(m_confirmButton.EventButtonClick, _ => OnConfirmed());
        Subscribe(m_cancelButton.EventButtonClick, _ => InvokeHidePanel());
    }

    /// <summary>Whoever closes it without an answer plays on.</summary>
    public override void HidePanel(bool hideInstant)
    {
        Data?.FireResultAction(false);
        base.HidePanel(hideInstant);
    }

    void OnConfirmed()
    {
        Analytics.SendFailScreenUiEvent("give_up");
        Data?.FireResultAction(true);
        InvokeHidePanel();
    }
}

sealed class DuelTowersLevelExitPopupPanelTemplate : Template<DuelTowersLevelExitPopupPanel>
{
    protected override Node Build(DuelTowersLevelExitPopupPanel panel)
    {
        var stay = Kit.MainButton("duel.play_on", out var button).With(out panel.m_cancelButton);
        stay.Add(new BackKey(button));
        return Kit.BadgePopup(panel, Kit.Badge("flag", Kit.Coral),
            Kit.Title("duel.give_up_title"),
            Kit.Message(out panel.m_messageText, size: 40),
            stay,
            Kit.PlainButton("duel.give_up", out _).With(out panel.m_confirmButton));
    }
}
