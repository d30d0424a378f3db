/*
 * Loads the picture and colours of an opponent by id and shows them in a round portrait.
 * Initialize cancels what was loading, puts the placeholder back and starts two separate loads, so
 * either may arrive first. Each tries again until it has a result or is cancelled by DeInitialize,
 * a new Initialize or the end of the widget. Subclasses add their own colours in
 * OnVisualDataLoaded.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

/// <summary>The portrait of an opponent, in a ring of their colour. It keeps asking for both until they have come.</summary>
public class DuelTowersAuthorIconWidget : UiComponent
{
    [Wired] internal Shape m_iconImage = null!, m_backgroundImage = null!;
    [Wired] internal Node m_loadingRoot = null!;
    internal DuelTowersAuthorBubbleWidget? m_bubbleWidget;
    internal float m_loadDelay = 5;
    internal bool m_inLevel;

    CancellationTokenSource? m_loading;

    /// <summary>For what else is to wear the opponent's colours.</summary>
    public event Action<DuelTowersBotIconsVisualData>? VisualDataLoaded;

    protected EDuelTowersBundleState State { get; private set; }

    [Inject] DuelTowersContentLoader ContentLoader { get; set; } = null!;

    public Node Build(UiRect rect)
    {
        // The ring is about a twenty-second of the width: 250 gives 11, 84 gives 4.
        var (size, ring) = (rect.SizeDelta.X, MathF.Round(rect.SizeDelta.X / 22));
        m_loadingRoot = Kit.Icon("person", UiRect.Box(size / 2, size / 2), Kit.IdleText);
        return new("Portrait", rect: rect)
        {
            this,
            (m_backgroundImage = new Shape { Color = Kit.Track, Corners = Corners.Round, RaycastTarget = false }),
            m_loadingRoot,
            new Node("Picture", active: false, rect: UiRect.Fill(ring, ring, ring, ring))
            {
                (m_iconImage = new Shape { Corners = Corners.Round, RaycastTarget = false }),
            },
        };
    }

    public void Initialize(string visualId, EDuelTowersBundleState state = EDuelTowersBundleState.Selected)
    {
        // Cancelled first, or the picture of a former opponent could arrive late and replace the
        // new one.
        DeInitialize();
        (State, m_loading) = (state, new());
        ShowSprite(null);
        var iconId = DuelTowersEventBundleProvider.GetBundleIconId(visualId, state);
        LoadWithRetry(token => ContentLoader.TryLoadIcon(iconId, token), ShowSprite, m_loading.Token).Forget();
        LoadWithRetry(token => ContentLoader.TryLoadVisualData(visualId, token), OnVisualDataLoaded, m_loading.Token).Forget();
    }

    public void DeInitialize() => m_loading?.Cancel();

    protected virtual void OnVisualDataLoaded(DuelTowersBotIconsVisualData data)
    {
        m_backgroundImage.Color = m_inLevel ? data.AvatarBackgroundInLevelColor : data.AvatarBackgroundColor;
        m_bubbleWidget?.UpdateVisual(data);
        VisualDataLoaded?.Invoke(data);
    }

    protected override void OnDestroyed() => DeInitialize();

    /// <summary>
    /// A null sprite hides the picture and shows the placeholder; any other does the reverse.
    /// </summary>
    void ShowSprite(Sprite? sprite) =>
        (m_iconImage.Sprite, m_iconImage.Node.ActiveSelf, m_loadingRoot.ActiveSelf) = (sprite, sprite is not null, sprite is null);

    async Task LoadWithRetry<T>(Func<CancellationToken, Task<T?>> load, Action<T> show, CancellationToken token) where T : class
    {
        // Null counts as not there yet; the next try follows after m_loadDelay seconds, 5 unless
        // set otherwise.
        T? loaded;
        while ((loaded = await load(token)) is null) await Wait.Seconds(m_loadDelay, token);
        // A load may come back after the token was cancelled, and its result must not be shown.
        token.ThrowIfCancellationRequested();
        show(loaded);
    }
}
