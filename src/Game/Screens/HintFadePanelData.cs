using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <param name="PermittedZone">Where holes that ask for it are cut off.</param>
/// <param name="Message">A term.</param>
public sealed class HintFadePanelData(List<HintFadePanelData.FadeData> fadeTargets, UiRect permittedZone, bool showMessage = false, string message = "") : UIPanelData
{
    public List<FadeData> FadeTargets => fadeTargets;
    public UiRect PermittedZone => permittedZone;
    public bool ShowMessage => showMessage;
    public string Message => message;

    /// <param name="RectTransform">What the hole follows.</param>
    public sealed record FadeData(string Id, TutorialFadeWidgetData FadeWidgetData, UiRect? RectTransform = null, bool IgnorePermittedZone = true);
}
