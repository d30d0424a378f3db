using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

/// <summary>What is seen behind the system's question.</summary>
public class IdfaBackgroundController : UiComponent, IDisposable
{
    [Wired] internal Image m_image = null!;
    [Wired] internal Glyphora m_localizedLabel = null!;

    [Inject] IdfaConfig Config { get; set; } = null!;

    public void SetBackgroundText(string? term)
    {
        m_localizedLabel.Node.ActiveSelf = !string.IsNullOrEmpty(term);
        m_localizedLabel.Text = Terms.Translate(term ?? "");
    }

    public void SetBackgroundImage(string? path)
    {
        m_image.Node.ActiveSelf = !string.IsNullOrEmpty(path);
        if (m_image.Node.ActiveSelf) m_image.Sprite = Resources.Load<Sprite>(path!);
    }

    public void Dispose() => Node.Destroy();

    protected override void OnAwake()
    {
        SetBackgroundText(Config.BackgroundText);
        SetBackgroundImage(Config.BackgroundResourcesPath);
    }
}

/// <summary>The flags can make it invisible; it still keeps the pointer from what lies behind.</summary>
public sealed class CustomIdfaBackgroundController : IdfaBackgroundController
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    [Inject] IdfaSettingsConfig SettingsConfig { get; set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        m_canvasGroup.Alpha = SettingsConfig.ShowIdfaBackground ? 1 : 0;
    }
}

sealed class IdfaBackgroundTemplate : Template<CustomIdfaBackgroundController>
{
    protected override Node Build(CustomIdfaBackgroundController background) => new("IdfaBackground", rect: UiRect.Fill())
    {
        background,
        new Canvas { SortingOrder = CoreLoaderTemplate.SortingOrder + 1 }, new CanvasRaycaster(),
        (background.m_canvasGroup = new CanvasGroup()),
        new Node("Ground", rect: UiRect.Fill()) { new Shape { Color = Kit.Paper } },
        new Node("Picture", rect: UiRect.Fill()) { (background.m_image = new Image { PreservesAspect = true }) },
        Kit.Text("", 48, out background.m_localizedLabel, FontWeight.SemiBold, rect: UiRect.Box(860, 300, 0, -260, Anchor.Top)),
    };
}
