/*
 * Lays the strips of a reel over an enum: derived classes supply the values, the drawn and former
 * ones and their looks, and the values then pass in list order.
 */
namespace Zarnock.Game.Events.QuoteChoice;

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
        // Counts back from the drawn value so that it lands last but one; the added rounds keep
        // the index from going negative. With 3 values, count 10 and Current at 1, first is 1 + 30
        // - 7 = 24, the indices run to 32, and the last but one is 31, where 31 % 3 = 1.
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
