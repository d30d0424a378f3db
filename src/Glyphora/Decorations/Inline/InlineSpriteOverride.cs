/*
 * Adds a tint and an aspect rule to the overridden measures; the defaults of both leave the
 * entry's own.
 */
namespace Halvane;

public enum InheritBool : byte { Inherit, True, False }

public sealed partial class InlineSpriteOverride : InlineMediaOverride
{
    [StateProperty, Parameter, Variant("Original|Inherit=i|Override=color:#FFFFFFFF", Discriminator = nameof(SpriteColorRef.source))] SpriteColorRef color;
    [StateProperty, Parameter] InheritBool preserveAspect;
}
