using Zarnock.Engine;

namespace Halvane;

/// <summary>A modifier whose ranges react to pointers and keys.</summary>
[Unfinished("only its rules")]
public abstract partial class InteractiveModifierBase : BaseModifier
{
    [StateList(nameof(MarkTextDirty))] List<RangeStateRule?>? rules;
}
