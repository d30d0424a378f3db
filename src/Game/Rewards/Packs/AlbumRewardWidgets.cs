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

    protected abstract Sprite? FindIcon();

    protected void UpdateRewardView()
    {
        m_packIcon.Sprite = FindIcon();
        m_packIcon.Enabled = m_packIcon.Sprite is not null;
    }

    protected override void OnEnabled() => m_activity = Lifetime?.IsEventActiveReactiveProperty.Subscribe(_ => UpdateRewardView());

    protected override void OnDisabled() => m_activity?.Dispose();
}

/// <summary>On the button of the campaign.</summary>
public sealed class AlbumEventEndlessLevelsRewardWidget : AlbumRewardWidget
{
    [Inject(Optional = true)] IAlbumEndlessLevelsRewardProvider? Rewards { get; set; }

    protected override Sprite? FindIcon() => Rewards?.GetEndlessLevelReward()?.GetPackIcon();
}

/// <summary>That of the level which is being played.</summary>
public sealed class AlbumLevelRewardWidget : AlbumRewardWidget
{
    [Inject(Optional = true)] IAlbumReviveCurrencyProvider? Rewards { get; set; }

    protected override Sprite? FindIcon() => Rewards?.GetCurrentLevelReward()?.GetPackIcon();
}

/// <summary>On the button of a day in the calendar.</summary>
public sealed class AlbumMonthlyRewardWidget : AlbumRewardWidget
{
    DateTime m_levelDate;

    [Inject(Optional = true)] IAlbumMonthlyRewardProvider? Rewards { get; set; }

    public void Initialize(DateTime levelDate)
    {
        m_levelDate = levelDate;
        UpdateRewardView();
    }

    protected override Sprite? FindIcon() => Rewards?.GetAlbumRewardForMonthly(m_levelDate)?.GetPackIcon();
}

/// <summary>On the calendar's card in the menu.</summary>
public sealed class AlbumMonthlyMenuRewardWidget : AlbumRewardWidget
{
    [Inject(Optional = true)] IAlbumMonthlyRewardProvider? Rewards { get; set; }

    protected override Sprite? FindIcon() => Rewards is { HasAnyMonthlyRewards: true } ? AlbumPacks.GetPackIcon(1) : null;
}

public sealed class ChestAlbumRewardWidget : AlbumRewardWidget
{
    [Inject(Optional = true)] IAlbumChestRewardProvider? Rewards { get; set; }

    protected override Sprite? FindIcon() => Rewards?.GetAlbumRewardForChest()?.GetPackIcon();
}

/// <summary>On the page of a book.</summary>
public sealed class AlbumThematicEventRewardWidget : AlbumRewardWidget
{
    (string EventName, int Index)? m_page;

    [Inject(Optional = true)] IAlbumThematicEventRewardProvider? Rewards { get; set; }

    /// <param name="page">Null for one that has given its pack.</param>
    public void SetPage((string EventName, int Index)? page)
    {
        m_page = page;
        UpdateRewardView();
    }

    protected override Sprite? FindIcon() => m_page is var (eventName, index) ? Rewards?.GetAlbumRewardForThematicEvent(index, eventName)?.GetPackIcon() : null;
}
