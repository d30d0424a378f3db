using System.Text;

namespace Halvane;

/// <summary>One parameter of one class of modifiers, the same for all objects of the class. Here its types are not known.</summary>
public abstract class ParameterDescriptor
{
    private protected ParameterDescriptor(string id, int slot)
    {
        if (string.IsNullOrEmpty(id)) throw new ArgumentException("Parameter id is empty.", nameof(id));
        Id = id;
        Slot = slot;
        DisplayName = ToDisplayName(id);
    }

    public string Id { get; }
    public string DisplayName { get; }

    /// <summary>The place among the tokens that belong to the declaring class; -1 for a parameter that markup can't set.</summary>
    public int Slot { get; }

    public ParameterCompositions SupportedCompositions { get; private protected set; }

    public abstract Type ValueType { get; }
    public abstract Type ModifierType { get; }
    public abstract IPropertyValueAdapter SerializedValues { get; }

    /// <summary>Tells the modifier that the value changed on some range.</summary>
    public abstract void Invalidate(BaseModifier modifier);

    /// <summary>Whether the parameters set this one to a value.</summary>
    public abstract bool TokenMatches(BaseModifier? modifier, in ModifierParameters parameters, object? expected);

    public abstract PropertyValue? LerpValue(PropertyValue? from, PropertyValue? to, float t);

    /// <summary>The value on a range as text; null for a range of another modifier.</summary>
    public abstract string? DescribeOn(in ModifierRange range);

    /// <summary>Makes what carries out one change of a rule.</summary>
    internal abstract IRangeRuleOutput Bind(GlyphoraRanges runtime, RangeRuleInstance instance, BaseModifier modifier, ParameterChange definition);

    /// <summary>Makes what moves the parameter between two values on all ranges of a query.</summary>
    internal abstract IParameterDrive CreateDrive(
        in RangeQuery query, PropertyValue? from, PropertyValue? to, ParameterComposition composition, int priority);

    /// <summary>The place among all tokens of a modifier: those of its own class come first, then those of its bases.</summary>
    public int SlotOn(BaseModifier? modifier) => modifier is null || Slot < 0 ? Slot : Slot + modifier.Descriptors.SlotOffset(ModifierType);

    /// <summary>Compares the token as it is written. None is the same as an empty one.</summary>
    public bool RawTokenMatches(BaseModifier? modifier, in ModifierParameters parameters, string? token)
    {
        if (Slot < 0) return false;
        var place = PlaceOn(modifier, parameters);
        var reader = parameters.GetReader();
        ReadOnlySpan<char> found = default;
        for (var i = 0; i <= place && reader.Next(out found); i++) { }
        return found.SequenceEqual(token);
    }

    /// <summary>The place of the token on one range; negative when there is none.</summary>
    private protected int PlaceOn(BaseModifier? modifier, in ModifierParameters parameters)
    {
        var place = SlotOn(modifier);
        return place < 0 ? place : modifier?.PlaceOfToken(place, parameters) ?? place;
    }

    public override string ToString() => $"{ModifierType.Name}.{Id}";

    public static ParameterDescriptor? Find(BaseModifier modifier, string? id)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        var descriptors = modifier.Descriptors;
        for (var i = 0; i < descriptors.Length; i++)
            if (descriptors[i].Id == id) return descriptors[i];
        return null;
    }

    /// <summary>"fontSize" becomes "Font Size".</summary>
    public static string ToDisplayName(string id)
    {
        var name = new StringBuilder(id.Length * 2);
        for (var i = 0; i < id.Length; i++)
        {
            if (i > 0 && char.IsUpper(id[i]) && !char.IsUpper(id[i - 1])) name.Append(' ');
            name.Append(i == 0 ? char.ToUpperInvariant(id[i]) : id[i]);
        }
        return name.ToString();
    }

    /// <summary>The parameter behind a state member.</summary>
    /// <param name="accessor">The member.</param>
    /// <param name="slot">The place among the tokens, or -1.</param>
    /// <param name="invalidate">What to call when the value changed on a range; by default what follows a change of the member.</param>
    public static ParameterDescriptor<TModifier, TValue> From<TModifier, TValue>(
        StateAccessor<TModifier, TValue> accessor, int slot, Action<TModifier>? invalidate = null) where TModifier : BaseModifier =>
        new(accessor, slot, invalidate);

    /// <summary>The same for an enumeration, whose values are written by name.</summary>
    public static ParameterDescriptor<TModifier, TValue> FromEnum<TModifier, TValue>(
        StateAccessor<TModifier, TValue> accessor, int slot, Action<TModifier>? invalidate = null)
        where TModifier : BaseModifier where TValue : struct, Enum => new(accessor, slot, invalidate, new EnumParameterOps<TValue>());

    /// <summary>The parameter behind a state member of a part of the modifier.</summary>
    public static ParameterDescriptor<TModifier, TValue> From<TModifier, TPart, TValue>(
        StateAccessor<TPart, TValue> accessor, Func<TModifier, TPart> part, int slot, Action<TModifier>? invalidate)
        where TModifier : BaseModifier where TPart : class =>
        Custom(
            accessor.Name, modifier => accessor.Get(part(modifier)), (modifier, value) => accessor.Set(part(modifier), value), invalidate, slot,
            accessor.ValueAdapter);

    /// <summary>A parameter that is kept somewhere else than in a state member.</summary>
    public static ParameterDescriptor<TModifier, TValue> Custom<TModifier, TValue>(
        string id, Func<TModifier, TValue> getRoot, Action<TModifier, TValue> setRoot, Action<TModifier>? invalidate, int slot,
        PropertyValueAdapter<TValue>? values) where TModifier : BaseModifier => new(id, slot, getRoot, setRoot, invalidate, null, values);
}
