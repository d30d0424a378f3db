using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Rewards;

/// <summary>The picture of a pack, on whatever brings one. Where there is none, nothing is to be seen.</summary>
public abstract class AlbumRewardWidget : UiComponent
{
    [Wired] internal Image m_packIcon = null!;

    IDisposable? m_activity;

    [Inject(Optional = true)] IAlbumEventLifeTimeProvider? Lifetime { get; set; }

    /// <summary>Where it sits on a button or a card.</summary>
    public static UiRect OnCorner => UiRect.Box(140, 100, 24, 30, Anchor.TopRight);

    public Node Build(UiRect rect) => new("Pack", rect: rect) { this, (m_packIcon = new Image { PreservesAspect = true, RaycastTarget = false, Enabled = false }) };

    public void UpdateRewardView()
    {
        m_packIcon.Sprite = FindIcon();
        m_packIcon.Enabled = m_packIcon.Sprite is not null;
    }

    protected abstract Sprite? FindIcon();

    protected override void OnEnabled() => m_activity = Lifetime?.IsEventActiveReactiveProperty.Subscribe(_ => UpdateRewardView());

    protected override void OnDisabled() => m_activity?.Dispose();
}
