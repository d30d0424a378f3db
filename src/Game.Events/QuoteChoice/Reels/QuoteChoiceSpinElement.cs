using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Offers;

namespace Zarnock.Game.Events.QuoteChoice;

public enum EQuoteChoiceSpinCategory
{
    Theme = 0,
    Length = 1,
    Mood = 2,
}

/// <summary>A reel of the event's panel. It decides nothing: its strip is laid so that it stops on what was drawn.</summary>
public abstract class QuoteChoiceSpinElement(EQuoteChoiceSpinCategory category) : BaseSpinElement<QuoteChoiceSpinData>
{
    [Wired] internal QuoteChoiceRerollWidget m_rerollWidget = null!;
    [Wired] internal QuoteChoiceSpinTierCompleteAnimation m_tierCompleteAnimation = null!;

    /// <summary>How many places pass in a spin, and in a reroll.</summary>
    internal int m_dataCount = 10, m_respinDataCount = 11;

    Strip m_strip;

    enum Strip
    {
        Spin,
        Respin,

        /// <summary>From a value that the new theme lacks to the one in its place.</summary>
        OneItem,

        /// <summary>The event is won.</summary>
        Done,
    }

    public EQuoteChoiceSpinCategory Category => category;

    /// <summary>There is no ink.</summary>
    public bool IsLocked { get; set; }

    /// <summary>There is nothing else that it could show.</summary>
    public abstract bool IsLastElement { get; }

    public QuoteChoiceSpinElementItem Shown => (QuoteChoiceSpinElementItem)CenterItem!;

    [Inject] protected QuoteChoiceStorageModel Storage { get; private set; } = null!;
    [Inject] protected QuoteChoiceEventBundleProvider Bundles { get; private set; } = null!;

    protected QuoteChoiceCurrentLevelData Drawn => Storage.CurrentLevelData;
    protected bool IsRespin => m_strip == Strip.Respin;

    public async Task Spin(bool isRespin, CancellationToken token)
    {
        Use(isRespin ? Strip.Respin : Strip.Spin);
        await StartSpin(token);
        IsLocked = false;
    }

    public async Task RespinOneItem(CancellationToken token)
    {
        Use(Strip.OneItem);
        Initialize();
        await Shown.PlayDoneAnimation(token);
        await StartSpin(token);
    }

    public Task PlayUnlockTierAnimation(int tier, bool isLocked, CancellationToken token) =>
        m_tierCompleteAnimation.PlayUnlockTierAnimation(tier, token, () =>
        {
            IsLocked = isLocked;
            Initialize();
        });

    /// <summary>All that the reel has, ticked off, runs by from then on.</summary>
    public void PlayCompletedAnimation(CancellationToken token)
    {
        Use(Strip.Done);
        LoopSpin(token).Forget();
        Shown.PlayDoneAnimation(token).Forget();
    }

    /// <summary>It begins with what is to be seen at rest, and has the drawn value in the last place but one.</summary>
    protected abstract List<QuoteChoiceSpinData> GetDefaultSpinItems(int count);
    protected abstract IEnumerable<QuoteChoiceSpinData> GetDoneRespinItems();
    protected virtual List<QuoteChoiceSpinData> GetOneShotRespinItems() => [];

    protected sealed override IReadOnlyList<QuoteChoiceSpinData> GenerateItemsList() => m_strip switch
    {
        Strip.Done => [.. GetDoneRespinItems().Select(item => item with { IsDone = true })],
        Strip.OneItem => GetOneShotRespinItems(),
        _ when !Bundles.HasBundle(Drawn.BundleId) => [new() { IsLocker = IsLocked, IsQuestion = !IsLocked }],
        _ => GetDefaultSpinItems(IsRespin ? m_respinDataCount : m_dataCount),
    };

    void Use(Strip strip)
    {
        var usual = QuoteChoiceKit.SpinSettings(Settings.ItemHeight);
        (m_strip, Settings) = (strip, strip switch
        {
            Strip.Done => usual with { SpinSpeed = 110 + 25 * (int)category },
            Strip.OneItem => usual with { TargetIndexOffset = 1, SpinSpeed = usual.SpinSpeed / 3 },
            Strip.Respin => usual with { SpinSpeed = usual.SpinSpeed * RandomSource.Shared.Range(1f, 1.25f) },
            _ => usual,
        });
    }
}
