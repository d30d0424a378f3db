/*
 * Modifiers for the tests, with parameters of many types and a record of the hooks they receive.
 * The classes are partial: the attributed fields have generated properties such as Width and
 * Align, and StateProperty names the method a change calls. Ink's hooks write to Calls, which
 * Stroke and Plain inherit, so tests can compare the order of events.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane.Tests.Modifiers;

enum Nib : byte { Solid, Double, Dotted, Dashed, Wavy }

/// <summary>Parameters of every kind that markup can set.</summary>
[GenerateParameters]
partial class Ink : BaseModifier
{
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Descriptor = false)] string? paint;
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em")] UnitValue width = UnitValue.Absolute(1);
    [StateProperty(nameof(MarkLayoutDirty)), Parameter(Parser = nameof(ParseAlign))] float align;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] Nib nib;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] Color32 color;
    /// <summary>
    /// A change calls Remember, which only logs the old and new value, such as "0 to 1", and marks
    /// nothing dirty itself.
    /// </summary>
    [StateProperty(nameof(Remember)), SlotlessParameter(Invalidate = nameof(MarkMeshDirty))] float progress;

    public List<string> Calls { get; } = [];

    /// <summary>
    /// The return value decides: an unknown word also leaves 0 in value, just as "inside" does. The
    /// match is case-sensitive.
    /// </summary>
    static bool ParseAlign(ReadOnlySpan<char> token, out float value)
    {
        value = token is "outside" ? 1 : 0;
        return token is "outside" or "inside";
    }

    void Remember(float previous, float current) => Calls.Add($"{previous} to {current}");

    protected override void OnEnable() => Calls.Add("enable");
    protected override void OnDisable() => Calls.Add("disable");
    protected override void OnDestroy() => Calls.Add("destroy");
    protected override void OnOwnerReleased() => Calls.Add("released");
    protected override void BeforeApply() => Calls.Add("before");
    /// <summary>
    /// A null value adds nothing to the string, so a part without parameters logs "apply " with its
    /// trailing space.
    /// </summary>
    protected override void OnApply(in RangeApplyContext context) => Calls.Add("apply " + context.Parameters.ResolvedValue);
}

/// <summary>Its own parameters come before the inherited ones.</summary>
[GenerateParameters]
partial class Stroke : Ink
{
    [StateProperty(nameof(MarkMeshDirty)), Parameter] Vector2 offset;
    [StateProperty(nameof(MarkMeshDirty)), Parameter] bool reverse;
}

/// <summary>A part with parameters.</summary>
partial class Frame
{
    [StateProperty, Parameter(Descriptor = false)] string? paint;
    [StateProperty, Parameter] int corners = 4;
    [StateProperty, Parameter] Nib edge;
}

[GenerateParameters]
partial class Framed : BaseModifier
{
    /// <summary>
    /// Putting in another Frame marks the text dirty, while the parameters inside it name the
    /// lighter layout flag.
    /// </summary>
    [StateProperty(nameof(MarkTextDirty), Owned = true), ParameterContainer(Invalidate = nameof(MarkLayoutDirty))] Frame frame = new();
}

/// <summary>No parameters of its own.</summary>
class Plain : Stroke;
