namespace Zarnock.Engine.UI;

/// <summary>What an element asks for on one axis; a negative number means that it has no opinion.</summary>
public readonly record struct LayoutLength(float Min = -1, float Preferred = -1, float Flexible = -1)
{
    /// <summary>No opinion at all. Without this one, <c>new()</c> would be all zeros, whatever the parameters say.</summary>
    public LayoutLength() : this(-1) { }
}
