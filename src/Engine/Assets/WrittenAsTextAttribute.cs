namespace Zarnock.Engine.Assets;

/// <summary>Marks a class that settings write as one text, and tells what such a text means.</summary>
[AttributeUsage(AttributeTargets.Class)]
public abstract class WrittenAsTextAttribute : Attribute
{
    /// <param name="type">The marked class or one derived from it.</param>
    /// <exception cref="FormatException">The text means nothing.</exception>
    public abstract object Read(Type type, string text);
}
