using MemoryPack;
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Save;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class InAppHintPromotionStorage
{
    /// <summary>UTC.</summary>
    [HappenedAt, MemoryPackOrder(0)] public DateTime LastPromotionDateTime { get; set; }
}

[StoredAs("Zarnock.Shop.InAppHintPromotionStorageModel")]
public sealed class InAppHintPromotionStorageModel : BinaryDataModel<InAppHintPromotionStorage>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>Lowers the price of the level's hint offer for a while when a player without hints is stuck: makes a mistake, or no move for long.</summary>
public sealed class InAppHintPromotionController : UiComponent
{
    /// <summary>A screen without the button has no promotions.</summary>
    internal InAppHintOfferButtonWidget? m_hintOfferButtonWidget;
    internal LineMoverController? m_lineMoverController;

    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>Waiting starts one promotion in a level at most.</summary>
    bool m_watchesIdleness;
    double m_lastMoveTime;
    double? m_startPromotionTime;

    [Inject] InAppHintPromotionConfig Config { get; set; } = null!;
    [Inject] InAppHintPromotionStorageModel StorageModel { get; set; } = null!;
    [Inject] InAppShopStorageModel ShopStorageModel { get; set; } = null!;
    [Inject] HintStorageModel HintStorageModel { get; set; } = null!;
    [Inject] ICompletedLevelsCountProvider CompletedLevels { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] GameHost Host { get; set; } = null!;

    GameTime Time => Host.Time;

    /// <summary>Nobody sees the button once the level is won: the lower price would be used up in vain.</summary>
    bool CanStart => HintStorageModel.Data.HintCount == 0 && m_hintOfferButtonWidget is { Interactable: true, Node.ActiveInHierarchy: true }
        && (Time.UtcNow - ShopStorageModel.Data.LastPurchaseDateTime).TotalMinutes >= Config.PromotionPurchaseCooldown
        && (Time.UtcNow - StorageModel.Data.LastPromotionDateTime).TotalSeconds >= Config.PromotionCooldown;

    public void Initialize()
    {
        DeInitialize();
        if (m_hintOfferButtonWidget is null || CompletedLevels.GetCompletedLevelsCount() < Config.PromotionLevelAvailable) return;
        SignalBus.Listen<LevelMistakeMadeSignal>(m_subscriptions, TryStart);
        SignalBus.Listen<LevelEndMoveSignal>(m_subscriptions, OnMove);
        (m_watchesIdleness, m_lastMoveTime) = (true, Time.Now);
    }

    public void DeInitialize()
    {
        m_subscriptions.Clear();
        m_watchesIdleness = false;
        End();
    }

    protected override void OnUpdate()
    {
        if (Host.IsPaused)
        {
            // Whoever has minimised the game is not stuck, and doesn't see the lower price.
            m_lastMoveTime += Time.Delta;
            m_startPromotionTime += Time.Delta;
            return;
        }
        if (m_watchesIdleness && Time.Now - m_lastMoveTime >= Config.UserStepCooldown) TryStart();
        if (Time.Now - m_startPromotionTime >= Config.PromotionDuration) End();
    }

    void OnMove() => m_lastMoveTime = Time.Now;

    void TryStart()
    {
        if (!CanStart) return;
        StorageModel.Data.LastPromotionDateTime = Time.UtcNow;
        StorageModel.Save();
        (m_watchesIdleness, m_startPromotionTime) = (false, Time.Now);
        m_lineMoverController?.Initialize();
        if (m_lineMoverController is { Initialized: true } mover) mover.PlayLineAnimation().OnComplete(m_hintOfferButtonWidget!.SetOfferState);
        else m_hintOfferButtonWidget!.SetOfferState();
    }

    void End()
    {
        if (m_startPromotionTime is null) return;
        m_startPromotionTime = null;
        m_lineMoverController?.DeInitialize();
        m_hintOfferButtonWidget!.SetDefaultState();
    }
}
