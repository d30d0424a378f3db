namespace Halvane;

/// <summary>All parameters of a class of modifiers, those of its bases first.</summary>
public sealed class ParameterDescriptorSet
{
    public static readonly ParameterDescriptorSet None = new(typeof(BaseModifier), 0, null, []);

    readonly Type modifierType;
    readonly int slotCount;
    readonly ParameterDescriptorSet? inherited;
    readonly ParameterDescriptor[] descriptors;

    /// <param name="modifierType">The class.</param>
    /// <param name="slotCount">How many tokens belong to the class itself, also such that have no descriptor.</param>
    /// <param name="inherited">The set of the nearest base class that has one.</param>
    /// <param name="own">What the class itself declares.</param>
    public ParameterDescriptorSet(Type modifierType, int slotCount, ParameterDescriptorSet? inherited, ParameterDescriptor[] own)
    {
        ArgumentNullException.ThrowIfNull(modifierType);
        ArgumentOutOfRangeException.ThrowIfNegative(slotCount);
        ArgumentNullException.ThrowIfNull(own);
        this.modifierType = modifierType;
        this.slotCount = slotCount;
        this.inherited = inherited;
        descriptors = StateArray.Concat(inherited?.descriptors ?? [], own);
    }

    public int Length => descriptors.Length;

    public ParameterDescriptor this[int index] => descriptors[index];

    /// <summary>The first token that belongs to a class: behind those of all classes derived from it.</summary>
    public int SlotOffset(Type declaringType)
    {
        var offset = 0;
        for (var set = this; set is not null; set = set.inherited)
        {
            if (set.modifierType == declaringType) return offset;
            offset += set.slotCount;
        }
        throw new ArgumentException($"{modifierType.Name} does not inherit the parameters of {declaringType.Name}.", nameof(declaringType));
    }
}
