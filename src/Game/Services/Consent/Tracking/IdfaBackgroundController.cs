/*
 * Shows an optional text and picture, read from IdfaConfig on awaking, and hides the node of
 * whichever is empty. IdfaController creates it before the request and disposes of it afterwards.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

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
        // The path can't be null here, since the node is active only for a non-empty one.
        if (m_image.Node.ActiveSelf) m_image.Sprite = Resources.Load<Sprite>(path!);
    }

    /// <summary>
    /// Lets a using declaration remove the background, even when the request throws or is
    /// cancelled.
    /// </summary>
    public void Dispose() => Node.Destroy();

    protected override void OnAwake()
    {
        SetBackgroundText(Config.BackgroundText);
        SetBackgroundImage(Config.BackgroundResourcesPath);
    }
}
