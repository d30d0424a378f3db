using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>A picture of the collection under its own title, and in its own colours. An empty frame stands for it until it is loaded.</summary>
public sealed class PictureRewardItemWidget : CurrencyRewardItemWidget
{
    CancellationTokenSource? m_cancellationTokenSource;

    [Inject] CollectionController Collection { get; set; } = null!;
    [Inject] IEventPictureLoaderCore PictureLoader { get; set; } = null!;

    public override void Initialize(RewardData reward)
    {
        base.Initialize(reward);
        var picture = RewardPictureApplyData.IsIn(reward) ? reward.ReadPayload<RewardPictureApplyData>()?.PictureItemData : Collection.GetCollectionPictureData(reward.RewardId);
        // Another picture may have been here before.
        m_countText.Color = picture?.TitleColor ?? Kit.Ink;
        m_cardSource?.Color = picture?.BackgroundColor ?? Kit.CardColor;
        if (picture is null) return;
        if (Terms.Find(picture.IllustrationTitle) is { } title) m_countText.SetText(title);
        LoadIcon(picture, (m_cancellationTokenSource = new()).Token).Forget();
    }

    protected override void OnHide()
    {
        m_cancellationTokenSource?.Cancel();
        base.OnHide();
    }

    async Task LoadIcon(CollectionPictureItemData picture, CancellationToken token)
    {
        var loaded = await PictureLoader.TryLoadPicture(picture.EventName, picture.IllustrationCollectionName, token);
        if (loaded.Sprite is { } sprite && !token.IsCancellationRequested && !IsDestroyed) m_iconImage.Sprite = sprite;
    }
}
