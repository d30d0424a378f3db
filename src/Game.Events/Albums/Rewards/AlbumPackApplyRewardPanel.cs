using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>A pack that was given, and how the album stood before it.</summary>
public sealed class AlbumPackApplyRewardPanelData(
    AlbumSettings album, int packRarity, IReadOnlyList<AlbumRewardCardData> cards, int previewCardsCount, int previewWildCardScore) : UIPanelData
{
    public AlbumSettings Album => album;
    public int PackRarity => packRarity;
    public IReadOnlyList<AlbumRewardCardData> Cards => cards;
    public int PreviewCardsCount => previewCardsCount;
    public int PreviewWildCardScore => previewWildCardScore;
}

/// <summary>A pack opens, and its cards lie on the table until the player takes them: the new ones to the album, the others to the wild card.</summary>
public sealed class AlbumPackApplyRewardPanel : UiPanelAnimated<AlbumPackApplyRewardPanelData>
{
    const int CardsInRow = 3;

    [Wired] internal UIButtonWidget m_collectButton = null!;
    [Wired] internal Node m_spawnCardsRoot = null!;
    [Wired] internal AlbumRewardPackWidget m_packWidget = null!;
    [Wired] internal AlbumProgressBarWidget m_progressBarWidget = null!;
    [Wired] internal AlbumWildCardProgressWidget m_wildCardWidget = null!;
    [Wired] internal CanvasGroup m_bars = null!, m_backGlow = null!;
    internal float m_showCardsDelay = 0.95f, m_dropCardsCooldown = 0.167f, m_showCollectButtonDelay = 0.65f, m_hideAfterCollectDelay = 0.43f;
    internal float m_startCollectAnimationDelay = 0.42f, m_startCollectDuplicatesAnimationDelay = 0.45f;
    internal float m_collectCardsCooldown = 0.167f, m_collectDuplicatesCooldown = 0.12f;

    readonly List<AlbumCardWidget> m_cards = [];
    AlbumAtlas? m_atlas;

    public IReadOnlyList<AlbumCardWidget> Cards => m_cards;

    [Inject] IAddressablesLoadingService Content { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        var pack = Data!;
        m_progressBarWidget.SetProgress(pack.PreviewCardsCount, pack.Album.GetAllCardsCount());
        m_wildCardWidget.SetProgress(pack.PreviewWildCardScore, pack.Album.WildCardStarsCost);
        foreach (var (_, card, isDuplicate) in pack.Cards)
        {
            m_cards.Add(new() { IsDuplicate = isDuplicate });
            m_spawnCardsRoot.Add(m_cards[^1].Build(card, isCollected: true).Shrunk());
            m_cards[^1].Rect.AnchoredPosition = m_packWidget.Rect.AnchoredPosition;
        }
        (m_atlas = new(Content, pack.Album.CardsAtlasId)).Bind(m_cards).Forget();
        PlayOpenAnimation(pack.PackRarity);
        Subscribe(m_collectButton.EventButtonClick, _ => PlayCollectAnimation(pack));
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        m_atlas?.Dispose();
    }

    /// <summary>Each row stands in the middle, and all of them do.</summary>
    Vector2 GetCardSlot(int index)
    {
        var (row, column) = Math.DivRem(index, CardsInRow);
        var (rows, columns) = ((m_cards.Count + CardsInRow - 1) / CardsInRow, Math.Min(m_cards.Count - row * CardsInRow, CardsInRow));
        return (AlbumCardWidget.Size + new Vector2(30)) * new Vector2(column - (columns - 1) / 2f, (rows - 1) / 2f - row);
    }

    void PlayOpenAnimation(int packRarity)
    {
        var opening = new Sequence(this).Append(m_packWidget.PlayOpenAnimation(packRarity)).Insert(0, m_backGlow.FadeTo(1, 0.4f));
        var at = m_showCardsDelay - m_dropCardsCooldown;
        foreach (var (index, card) in m_cards.Index())
            opening.Insert(at += m_dropCardsCooldown, card.PlayUnpackCardAnimation(GetCardSlot(index))).Insert(at, () => Audio.PlaySound("tick").Forget());
        opening.Insert(at += m_showCollectButtonDelay, () => m_collectButton.Node.ActiveSelf = true);
        foreach (var card in m_cards.Where(card => card.IsSpecial)) opening.Insert(at, card.PlaySpecialCardBounceAnimation());
    }

    /// <summary>A counter moves when its card sets off.</summary>
    void PlayCollectAnimation(AlbumPackApplyRewardPanelData pack)
    {
        Tweens.Kill(this, complete: true);
        m_collectButton.Node.ActiveSelf = false;
        var (count, score, at) = (pack.PreviewCardsCount, pack.PreviewWildCardScore, m_startCollectAnimationDelay);
        var collecting = new Sequence(this).Append(m_bars.FadeTo(1, Kit.ArriveTime)).Join(m_backGlow.FadeTo(0, Kit.ArriveTime));
        foreach (var card in m_cards.Where(card => !card.IsDuplicate))
        {
            collecting.Insert(at, card.PlayCollectCardAnimation(m_progressBarWidget.CardsRoot))
                .Insert(at, () => m_progressBarWidget.PlayIncreaseCounterAnimation(++count, pack.Album.GetAllCardsCount()));
            at += m_collectCardsCooldown;
        }
        at += m_startCollectDuplicatesAnimationDelay;
        foreach (var card in m_cards.Where(card => card.IsDuplicate))
        {
            collecting.Insert(0, card.PlaySetDuplicateAnimation()).Insert(at, card.PlayCollectCardAnimation(m_wildCardWidget.CardsRoot))
                .Insert(at, () => m_wildCardWidget.PlayIncreaseCounterAnimation(score += card.StarsCount, pack.Album.WildCardStarsCost));
            at += m_collectDuplicatesCooldown;
        }
        var (cost, stars) = (pack.Album.WildCardStarsCost, pack.Cards.Where(card => card.IsDuplicate).Sum(card => card.CardInfo.StarsCount));
        if (pack.PreviewWildCardScore < cost && pack.PreviewWildCardScore + stars >= cost)
            collecting.Append(() => m_wildCardWidget.PlayReadyAnimation()).AppendPause(0.9f);
        collecting.AppendPause(m_hideAfterCollectDelay).Append(() => InvokeHidePanel());
    }
}
