using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Screens;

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

public sealed class QuoteChoiceThemeSpinElement() : QuoteChoiceSpinElement(EQuoteChoiceSpinCategory.Theme)
{
    public override bool IsLastElement => Drawn.IsLastBundle;

    protected override List<QuoteChoiceSpinData> GetDefaultSpinItems(int count)
    {
        var (all, drawn) = (Bundles.GetAllBundles(), Bundles.GetBundle(Drawn.BundleId)!);
        var others = all.Count > 1 ? [.. all.Where(theme => theme != drawn)] : all;
        var passing = Enumerable.Range(0, count - 4).Select(_ => Any(all));
        return [Of(drawn) with { IsLocker = IsLocked }, .. passing, Any(others), Of(drawn), Any(others)];

        QuoteChoiceSpinData Any(IReadOnlyList<QuoteChoiceEventBundle> themes) => Of(themes.Random());
    }

    protected override IEnumerable<QuoteChoiceSpinData> GetDoneRespinItems() =>
        Bundles.GetAllBundles().OrderBy(theme => theme.BundleId != Drawn.BundleId).Select(QuoteChoiceSpinData.Of);

    QuoteChoiceSpinData Of(QuoteChoiceEventBundle theme) =>
        QuoteChoiceSpinData.Of(theme) with { IsDone = Storage.GetLevelData(theme.BundleId).IsCompletedInTier };
}

/// <summary>A reel whose values come round in their order.</summary>
public abstract class QuoteChoiceValueSpinElement<T>(EQuoteChoiceSpinCategory category) : QuoteChoiceSpinElement(category) where T : struct, Enum
{
    protected abstract List<T> Values { get; }
    protected abstract T Current { get; }

    /// <summary>Null before the first spin.</summary>
    protected abstract T? Previous { get; }

    /// <summary>Those that were won in the drawn theme.</summary>
    protected abstract List<T> Completed { get; }

    protected abstract QuoteChoiceVisualData LookOf(T value);

    protected override List<QuoteChoiceSpinData> GetDefaultSpinItems(int count)
    {
        var values = Values;
        var first = values.IndexOf(Current) + values.Count * count - (count - 3);
        var passing = Enumerable.Range(first, count - 1).Select(index => values[index % values.Count]);
        return
        [
            Previous is { } last ? Of(last, Completed.Contains(last)) with { IsLocker = IsLocked } : QuoteChoiceSpinData.Question,
            .. passing.Select(value => Of(value, IsRespin && Completed.Contains(value))),
        ];
    }

    protected override IEnumerable<QuoteChoiceSpinData> GetDoneRespinItems() => Values.Select(value => Of(value, isDone: true));
    protected override List<QuoteChoiceSpinData> GetOneShotRespinItems() => [Of(Previous ?? Current, isDone: true), Of(Current, isDone: false)];

    QuoteChoiceSpinData Of(T value, bool isDone) => QuoteChoiceSpinData.Of(LookOf(value)) with { IsDone = isDone };
}

public sealed class QuoteChoiceLengthSpinElement() : QuoteChoiceValueSpinElement<EQuoteChoiceLength>(EQuoteChoiceSpinCategory.Length)
{
    public override bool IsLastElement => Drawn.IsLastLength;

    protected override List<EQuoteChoiceLength> Values => Bundles.GetAvailableLength();
    protected override EQuoteChoiceLength Current => Drawn.Length;
    protected override EQuoteChoiceLength? Previous => Storage.LastLength == EQuoteChoiceLength.None ? null : Storage.LastLength;
    protected override List<EQuoteChoiceLength> Completed => Storage.GetLevelData(Drawn.BundleId).CompletedLengths;

    protected override QuoteChoiceVisualData LookOf(EQuoteChoiceLength value) => QuoteChoiceVisualData.Of(value);
}

public sealed class QuoteChoiceMoodSpinElement() : QuoteChoiceValueSpinElement<EQuoteChoiceMood>(EQuoteChoiceSpinCategory.Mood)
{
    public override bool IsLastElement => Drawn.IsLastMood;

    protected override List<EQuoteChoiceMood> Values => Bundles.GetAvailableMoods();
    protected override EQuoteChoiceMood Current => Drawn.Mood;
    protected override EQuoteChoiceMood? Previous => Storage.LastMood == EQuoteChoiceMood.None ? null : Storage.LastMood;
    protected override List<EQuoteChoiceMood> Completed => Storage.GetLevelData(Drawn.BundleId).CompletedMoods;

    protected override QuoteChoiceVisualData LookOf(EQuoteChoiceMood value) => QuoteChoiceVisualData.Of(value);
}
