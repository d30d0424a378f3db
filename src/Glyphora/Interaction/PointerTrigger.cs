namespace Halvane;

/// <summary>What raised a <see cref="TextPointerEvent"/>.</summary>
public enum PointerTrigger
{
    PrimaryClick,
    SecondaryClick,
    LongPress,
    Hover,
    Keyboard,
}
