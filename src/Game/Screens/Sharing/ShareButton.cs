using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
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
        TakePicture(target).Save(path);
        ShareSheet.Share(new(path, Terms.Translate("share.subject"), Terms.Translate("share.text"), ShareConfig.InstallLink));
    }

    /// <summary>What lies outside of the window stays white.</summary>
    static Picture TakePicture(UiRect target)
    {
        // What a window has shown can't be read any more.
        FrameRenderer.Draw(static () => { });
        var screen = Picture.OfScreen();
        var bounds = PellorMath.RectTransformToWorldBounds(target);
        var (min, max) = (UiScreen.ToScreen(bounds.Min), UiScreen.ToScreen(bounds.Max));
        var (left, bottom) = ((int)MathF.Round(min.X), (int)MathF.Round(min.Y));
        var picture = new Picture(Math.Max((int)MathF.Round(max.X - min.X), 1), Math.Max((int)MathF.Round(max.Y - min.Y), 1));
        Array.Fill(picture.Pixels, new Color32(255, 255, 255, 255));
        var (from, to) = (Math.Max(left, 0), Math.Min(left + picture.Width, screen.Width));
        if (from >= to) return picture;
        for (var y = Math.Max(-bottom, 0); y < Math.Min(picture.Height, screen.Height - bottom); y++)
            screen.Pixels.AsSpan((bottom + y) * screen.Width + from, to - from).CopyTo(picture.Pixels.AsSpan(y * picture.Width + from - left));
        return picture;
    }
}
