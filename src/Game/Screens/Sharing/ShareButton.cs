using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Screens;

/// <summary>Shares a picture of a part of the screen.</summary>
public sealed class ShareButton : UiComponent
{
    const string FileName = "shared.png";

    internal Button? m_button;
    UiRect? m_targetRectTransform;

    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] IShareSheet ShareSheet { get; set; } = null!;
    [Inject] ShareConfig ShareConfig { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public void SetTarget(UiRect targetRectTransform) => m_targetRectTransform = targetRectTransform;

    public void ShareQuote()
    {
        if (m_targetRectTransform is null) return;
        Analytics.CustomEvent("tap_to_share");
        ShareScreenshot(m_targetRectTransform).Forget();
    }

    protected override void OnAwake() => m_button?.Clicked += ShareQuote;

    protected override void OnDestroyed() => m_button?.Clicked -= ShareQuote;

    async Task ShareScreenshot(UiRect target)
    {
        // The notice of the last picture would be in this one.
        UIManager.HidePanel<NotificationPopupPanel>(hideInstant: true);
        await Wait.Until(static () => Scene.FindFirst<NotificationPopupPanel>() is null, DestroyToken);
        // The button itself must have come up again.
        await Wait.EndOfFrame(DestroyToken);
        var path = Path.Combine(Folders.Cache, FileName);
        Canvases.TakePicture(PellorMath.RectTransformToWorldBounds(target)).Save(path);
        ShareSheet.Share(new(path, Terms.Translate("share.subject"), Terms.Translate("share.text"), ShareConfig.InstallLink));
    }
}
