namespace Halvane;

/// <summary>
/// One parameter of one class of modifiers. Its value on a range is the token that markup has for it, else the modifier's own value, and on top
/// of that the shares that rules, drives and code took.
/// </summary>
public sealed partial class ParameterDescriptor<TModifier, TValue> : ParameterDescriptor where TModifier : BaseModifier
{
    readonly Func<TModifier, TValue> getRoot;
    readonly Action<TModifier, TValue> setRoot;
    readonly Action<TModifier> invalidate;
    readonly PropertyValueAdapter<TValue>? values;
    IParameterOps<TValue> ops;
    Func<TValue, TValue, TValue>? customComposer;
    TValue customIdentity = default!;
    ParameterTokenParser<TValue>? tokenParser;
    string? units;

    internal ParameterDescriptor(
        StateAccessor<TModifier, TValue> accessor, int slot, Action<TModifier>? invalidate = null, IParameterOps<TValue>? ops = null)
        : this(
            (accessor ?? throw new ArgumentNullException(nameof(accessor))).Name, slot, accessor.Get, accessor.Set,
            invalidate ?? (accessor.CanInvalidate ? accessor.Invalidate : null), ops, accessor.ValueAdapter)
    {
    }

    internal ParameterDescriptor(
        string id, int slot, Func<TModifier, TValue> getRoot, Action<TModifier, TValue> setRoot, Action<TModifier>? invalidate,
        IParameterOps<TValue>? ops, PropertyValueAdapter<TValue>? values) : base(id, slot)
    {
        ArgumentNullException.ThrowIfNull(getRoot);
        ArgumentNullException.ThrowIfNull(setRoot);
        this.getRoot = getRoot;
        this.setRoot = setRoot;
        this.invalidate = invalidate
            ?? throw new InvalidOperationException($"Parameter {this} declares no standalone invalidation; pass one explicitly.");
        this.ops = ops ?? ParameterOps.For<TValue>();
        this.values = values;
        RefreshCompositions();
    }

    public override Type ValueType => typeof(TValue);
    public override Type ModifierType => typeof(TModifier);
    public PropertyValueAdapter<TValue> Values => values ?? PropertyValueAdapters.Get<TValue>();
    public override IPropertyValueAdapter SerializedValues => Values;

    /// <summary>Adds a composition of the parameter's own. For the declaration only.</summary>
    /// <param name="composer">Gets the value so far and the share.</param>
    /// <param name="identity">The share that changes nothing.</param>
    public ParameterDescriptor<TModifier, TValue> WithCustom(Func<TValue, TValue, TValue> composer, TValue identity)
    {
        ArgumentNullException.ThrowIfNull(composer);
        customComposer = composer;
        customIdentity = identity;
        RefreshCompositions();
        return this;
    }

    /// <summary>Replaces the operations of the type. For the declaration only.</summary>
    public ParameterDescriptor<TModifier, TValue> WithOperations(IParameterOps<TValue> operations)
    {
        ArgumentNullException.ThrowIfNull(operations);
        ops = operations;
        RefreshCompositions();
        return this;
    }

    /// <summary>Reads the token in a way of the parameter's own. For the declaration only.</summary>
    public ParameterDescriptor<TModifier, TValue> WithParser(ParameterTokenParser<TValue> parser)
    {
        ArgumentNullException.ThrowIfNull(parser);
        tokenParser = parser;
        return this;
    }

    /// <summary>Whoever gives another unit is told: see <see cref="UnitAttribute"/>. For the declaration only.</summary>
    public ParameterDescriptor<TModifier, TValue> WithUnits(string offered)
    {
        units = offered;
        return this;
    }

    /// <summary>The modifier's own value.</summary>
    public TValue ReadRoot(TModifier modifier)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        return getRoot(modifier);
    }

    public void SetRoot(TModifier modifier, TValue value)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        setRoot(modifier, value);
    }

    public override void Invalidate(BaseModifier modifier) => invalidate(
        modifier as TModifier ?? throw new ArgumentException($"{modifier?.GetType().Name ?? "null"} is not a {typeof(TModifier).Name}.", nameof(modifier)));

    public TValue Lerp(TValue from, TValue to, float t) => ops.Lerp(from, to, t);

    public override PropertyValue? LerpValue(PropertyValue? from, PropertyValue? to, float t) =>
        Values.Write(Lerp(Values.Read(from), Values.Read(to), t));

    /// <summary>Puts a share on top of a value.</summary>
    public TValue Compose(TValue current, TValue owned, ParameterComposition composition) => composition switch
    {
        ParameterComposition.Replace => owned,
        ParameterComposition.Add when ops.CanAdd => ops.Add(current, owned),
        ParameterComposition.Multiply when ops.CanMultiply => ops.Multiply(current, owned),
        ParameterComposition.Custom when customComposer is not null => customComposer(current, owned),
        _ => throw new NotSupportedException($"Parameter {this} does not support {composition}."),
    };

    /// <summary>The share that changes nothing; for a replacement, the type's default value.</summary>
    public TValue Identity(ParameterComposition composition) => composition switch
    {
        ParameterComposition.Replace => default!,
        ParameterComposition.Add when ops.CanAdd => ops.AddIdentity,
        ParameterComposition.Multiply when ops.CanMultiply => ops.MultiplyIdentity,
        ParameterComposition.Custom when customComposer is not null => customIdentity,
        _ => throw new NotSupportedException($"Parameter {this} has no {composition} identity."),
    };

    void RefreshCompositions() => SupportedCompositions = ParameterCompositions.Replace
        | (ops.CanAdd ? ParameterCompositions.Add : 0)
        | (ops.CanMultiply ? ParameterCompositions.Multiply : 0)
        | (customComposer is not null ? ParameterCompositions.Custom : 0);
}
