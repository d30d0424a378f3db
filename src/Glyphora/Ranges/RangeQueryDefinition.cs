namespace Halvane;

/// <summary>A <see cref="RangeQuery"/> as it is stored: the filters without the modifier that they are for.</summary>
[StateSource]
public sealed partial class RangeQueryDefinition
{
    /// <summary>Only ranges that markup names so; empty for all.</summary>
    [StateProperty] string? label;

    /// <summary>Only ranges with this value that counts as a whole, as a link's address; empty for all.</summary>
    [StateProperty] string? primaryValue;

    /// <summary>Only ranges whose markup has this token for the driven parameter; empty for all.</summary>
    [StateProperty] string? filterToken;

    /// <summary>Only ranges whose markup sets no parameters.</summary>
    [StateProperty] bool bareOnly;

    [StateProperty] RangeChannel? channel;

    [StateProperty] RangeQueryArea area;
    [StateProperty] int areaStart;
    [StateProperty] int areaLength;

    /// <summary>Leaves out the first of the ranges that pass.</summary>
    [StateProperty] int skip;

    /// <summary>Ends after so many ranges; 0 for all.</summary>
    [StateProperty] int take;

    /// <param name="target">The modifier whose ranges are meant.</param>
    /// <param name="parameter">What <see cref="FilterToken"/> is about; without it, that one doesn't count.</param>
    public RangeQuery Build(BaseModifier target, ParameterDescriptor? parameter)
    {
        var query = RangeQuery.For(target);
        if (!string.IsNullOrEmpty(label)) query = query.WhereLabel(label);
        if (!string.IsNullOrEmpty(primaryValue)) query = query.WherePrimaryValue(primaryValue);
        if (!string.IsNullOrEmpty(filterToken) && parameter is not null) query = query.WhereToken(parameter, filterToken);
        if (bareOnly) query = query.WhereBare();
        if (channel is not null) query = query.WhereChannel(channel);
        return query.InArea(area, new(areaStart, areaLength)).Skip(Math.Max(skip, 0)).Take(Math.Max(take, 0));
    }
}
