namespace Halvane;

public enum InheritBool : byte { Inherit, True, False }

public sealed partial class InlineSpriteOverride : InlineMediaOverride
{
    [StateProperty, Parameter, Variant("Original|Inherit=i|Override=color:#FFFFFFFF")] SpriteColorRef color;
    [StateProperty, Parameter] InheritBool preserveAspect;
}
