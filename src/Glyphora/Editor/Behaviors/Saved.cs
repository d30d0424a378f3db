namespace Halvane;

/// <summary>A setting of the editor as a behavior found it: <c>editor.RichPaste = saved.Capture(editor.RichPaste, false)</c>.</summary>
public struct Saved<T> where T : struct
{
    T value;

    public T Capture(T current, T replacement)
    {
        value = current;
        return replacement;
    }

    public readonly T Restore() => value;
}
