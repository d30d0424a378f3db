/*
 * Explains the coming system question in a popup with one button, and reports that it was shown.
 * IdfaController opens it before the request and reports the click once its wait has ended.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Says what the system is about to ask.</summary>
public sealed class IdfaPreRequestPopup : UIPanel
{
    [Wired] internal Button m_closeButton = null!;

    [Inject] IAnalytics Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Analytics.CustomEvent("idfa_pre_prompt_show");
    }

    /// <summary>
    /// The button only hides the panel; sending the event here too would count it twice.
    /// </summary>
    protected override void OnAwake() => m_closeButton.Clicked += () => InvokeHidePanel();
}

sealed class IdfaPreRequestPopupTemplate : Template<IdfaPreRequestPopup>
{
    /// <summary>
    /// The texts are fixed keys, so only the button is handed to the popup.
    /// </summary>
    protected override Node Build(IdfaPreRequestPopup popup) => Kit.BadgePopup(popup, Kit.Badge("person", Kit.Teal),
        Kit.Title("tracking.title"), Kit.Message(out _, "tracking.note", 40), Kit.MainButton("consent.continue", out popup.m_closeButton)).OverLoadingScreen(popup);
}
