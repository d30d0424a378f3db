namespace Halvane;

/// <summary>What a capture takes of its source.</summary>
public enum CaptureScope
{
    ThisObjectAndChildren,
    ThisObject,
    Children,
}
