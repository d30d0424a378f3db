using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>The card of a product that gives rewards. While the album is collected, a pack of its cards may come with them.</summary>
public abstract class IapProductWidgetWithAlbumPack : IapBaseShopProductWidget
{
    [Wired] internal Image m_albumPackImage = null!;

    [Inject(Optional = true)] IAlbumShopProvider? AlbumShopProvider { get; set; }
    [Inject] GetItemAnalyticsService GetItemAnalytics { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] RewardGiver Giver { get; set; } = null!;

    protected override void UpdateView()
    {
        base.UpdateView();
        m_albumPackImage.Sprite = AlbumShopProvider?.GetAlbumRewardForProduct(Product.Id)?.GetPackIcon();
        m_albumPackImage.Enabled = m_albumPackImage.Sprite is not null;
    }

    protected sealed override void BuyResult(bool result)
    {
        base.BuyResult(result);
        if (!result) return;
        var rewards = Product.GetRewards();
        if (AlbumShopProvider?.GetAlbumRewardForProduct(Product.Id) is { } pack)
        {
            rewards.Add(pack);
            GetItemAnalytics.SendGetItemAnalyticsEvent(pack, Product.IsFree ? ECostType.Free : ECostType.InAppPurchase, Shop, Product.Id);
        }
        Give(rewards);
    }

    protected virtual void Give(List<RewardData> rewards)
    {
        UIManager.HidePanel<InAppHintShopPanel>(hideInstant: true);
        Giver.Give(rewards, hasSparks: !Product.IsFree);
    }
}

public sealed class IapShopProductWidget : IapProductWidgetWithAlbumPack;

/// <summary>Can be taken once in a while, and counts down to the next time.</summary>
public sealed class IapFreeProductWidget : IapProductWidgetWithAlbumPack
{
    [Wired] internal IapCooldownWidget m_cooldownWidget = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;

    bool m_isAutoCloseAutoCollect;

    protected override Sprite? Icon => ShopController.HasAdProductAvailableNotify() ? base.Icon : VisualInfo.IconData.InActiveIcon;

    public void SetAutoCloseAfterFreeCollect(bool closes) => m_isAutoCloseAutoCollect = closes;

    protected override void UpdateView()
    {
        base.UpdateView();
        var isDue = ShopController.HasAdProductAvailableNotify();
        (m_buyButton.Node.ActiveSelf, m_cooldownWidget.Node.ActiveSelf) = (isDue, !isDue);
        if (!isDue) m_cooldownWidget.Init(ShopController.CreateFreeProductTimer(), UpdateView);
    }

    protected override void Give(List<RewardData> rewards)
    {
        if (m_isAutoCloseAutoCollect)
        {
            base.Give(rewards);
            return;
        }
        m_rewardWidget.SpawnRewards(rewards);
        m_rewardWidget.PlayRewardAnimation(endCallback: null);
    }
}

/// <summary>Shows hours, minutes and seconds that are left.</summary>
public sealed class IapCooldownWidget : UiComponent
{
    [Wired] internal Glyphora m_timerText = null!;

    InAppCooldownTimer? m_timer;
    long m_shownSeconds = -1;

    public void Init(InAppCooldownTimer timer, Action onCooldownEnded)
    {
        m_timer = timer;
        timer.OnCooldownEnded += onCooldownEnded;
        timer.StartTimer();
        ShowTime(timer.TimeLeft);
    }

    protected override void OnUpdate()
    {
        if (m_timer is null) return;
        ShowTime(m_timer.TimeLeft);
        m_timer.Tick();
    }

    void ShowTime(TimeSpan left)
    {
        var seconds = Math.Max((long)left.TotalSeconds, 0);
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        m_timerText.SetText($"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}");
    }
}
