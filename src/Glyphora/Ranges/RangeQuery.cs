namespace Halvane;

/// <summary>Some of the ranges of a modifier: those that pass all filters, or a part of them. Each method gives another query.</summary>
public readonly struct RangeQuery
{
    RangeQuery(BaseModifier target) => Target = target;

    public BaseModifier? Target { get; }

    ParameterDescriptor? Parameter { get; init; }
    string? ParameterToken { get; init; }
    object? ParameterValue { get; init; }
    bool BareOnly { get; init; }
    bool FiltersPrimaryValue { get; init; }
    string? PrimaryValue { get; init; }
    RangeChannel? Channel { get; init; }
    string? Label { get; init; }
    RangeQueryArea AreaFilter { get; init; }
    TextRange Area { get; init; }
    ModifierRangePredicate? Predicate { get; init; }
    int SkipCount { get; init; }
    int TakeCount { get; init; }

    public static RangeQuery For(BaseModifier modifier)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        return new(modifier);
    }

    /// <summary>Only ranges whose markup has this token for the parameter. None stands for a missing token.</summary>
    public RangeQuery WhereToken(ParameterDescriptor parameter, string? token) => WithParameter(parameter) with { ParameterToken = token ?? "" };

    /// <summary>Only ranges whose markup sets the parameter to this value.</summary>
    public RangeQuery WhereParameter<TModifier, TValue>(ParameterDescriptor<TModifier, TValue> parameter, TValue value) where TModifier : BaseModifier =>
        WithParameter(parameter) with { ParameterValue = value };

    /// <summary>Only ranges whose markup sets no parameters.</summary>
    public RangeQuery WhereBare() => this with { BareOnly = true };

    /// <summary>Only ranges with this value that counts as a whole, as a link's address; null for those without one.</summary>
    public RangeQuery WherePrimaryValue(string? value) => this with { FiltersPrimaryValue = true, PrimaryValue = value };

    public RangeQuery WhereChannel(RangeChannel value)
    {
        ArgumentNullException.ThrowIfNull(value);
        return this with { Channel = value };
    }

    /// <summary>Only ranges that markup names so.</summary>
    public RangeQuery WhereLabel(string value)
    {
        if (string.IsNullOrEmpty(value)) throw new ArgumentException("Label is empty.", nameof(value));
        return this with { Label = value };
    }

    public RangeQuery Intersecting(TextRange area) => InArea(RangeQueryArea.Intersecting, area);
    public RangeQuery Within(TextRange area) => InArea(RangeQueryArea.Within, area);

    internal RangeQuery InArea(RangeQueryArea filter, TextRange area) => this with { AreaFilter = filter, Area = area };

    /// <summary>Leaves out the first of the ranges that pass. Of a long text, only what is laid out is counted.</summary>
    public RangeQuery Skip(int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        return this with { SkipCount = count };
    }

    /// <summary>Ends after so many ranges; 0 for all. They are counted as in <see cref="Skip"/>.</summary>
    public RangeQuery Take(int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        return this with { TakeCount = count };
    }

    /// <summary>Adds a filter of the caller's own, asked after all others.</summary>
    public RangeQuery Where(ModifierRangePredicate filter)
    {
        ArgumentNullException.ThrowIfNull(filter);
        var earlier = Predicate;
        return this with { Predicate = earlier is null ? filter : (in ModifierRange range) => earlier(in range) && filter(in range) };
    }

    public bool Matches(in ModifierRange range) => Matches(in range, FindArea(range.Modifier?.Owner));

    bool Matches(in ModifierRange range, (long Start, long End) area)
    {
        if (Channel is not null && range.Channel != Channel) return false;
        if (AreaFilter == RangeQueryArea.Within && (range.Range.start < area.Start || range.Range.End > area.End)) return false;
        if (AreaFilter == RangeQueryArea.Intersecting && (range.Range.End <= area.Start || range.Range.start >= area.End)) return false;
        if (BareOnly && range.Parameters.HasExplicitTokens) return false;
        if (Label is not null && range.Label != Label) return false;
        if (ParameterToken is not null && !Parameter!.RawTokenMatches(range.Modifier, range.Parameters, ParameterToken)) return false;
        if (ParameterValue is not null && !Parameter!.TokenMatches(range.Modifier, range.Parameters, ParameterValue)) return false;
        if (FiltersPrimaryValue && range.PrimaryValue != PrimaryValue) return false;
        return Predicate is null || Predicate(in range);
    }

    /// <summary>Fills a list with the ranges as they are now, in the order of the text.</summary>
    public void Collect(List<ModifierRange> results)
    {
        RequireTarget().GetRanges(results);
        var (area, matches, kept) = (FindArea(Target!.Owner), 0, 0);
        foreach (var range in results)
        {
            if (!Matches(in range, area) || ++matches <= SkipCount) continue;
            if (TakeCount > 0 && kept == TakeCount) break;
            System.Runtime.InteropServices.CollectionsMarshal.AsSpan(results)[kept++] = range;
        }
        results.RemoveRange(kept, results.Count - kept);
    }

    /// <summary>Takes a share in a parameter on all ranges of the query, present and future.</summary>
    public OwnedParameterSet<TModifier, TValue> Own<TModifier, TValue>(
        ParameterDescriptor<TModifier, TValue> parameter, ParameterComposition composition = ParameterComposition.Replace, int priority = 0)
        where TModifier : BaseModifier
    {
        var owner = RequireTarget().Owner
            ?? throw new InvalidOperationException($"{Target!.GetType().Name} is not attached to a text component.");
        return GlyphoraRanges.For(owner).Own(in this, parameter, composition, priority);
    }

    /// <summary>The area in the part of a long text that its ranges count in. It may be as long as can be, to mean all that follows.</summary>
    (long Start, long End) FindArea(GlyphoraBase? text)
    {
        if (AreaFilter == RangeQueryArea.All) return default;
        var area = text?.AttributeParser is { } parser ? parser.ToParsedPart(Area) : Area;
        return area is { } found ? (found.start, found.start + (long)found.length) : (long.MaxValue, long.MaxValue);
    }

    BaseModifier RequireTarget() => Target ?? throw new InvalidOperationException("The query has no target. Build it with RangeQuery.For.");

    RangeQuery WithParameter(ParameterDescriptor parameter)
    {
        if (Parameter is not null) throw new InvalidOperationException("The query already has a parameter filter.");
        ArgumentNullException.ThrowIfNull(parameter);
        return this with { Parameter = parameter };
    }
}
