/*
 * Turns a type into readable text for messages: Dictionary`2 of String and Int32 is cut at the
 * backtick and becomes "Dictionary<String, Int32>".
 */
namespace Zarnock.Engine.Composition;

static class Names
{
    /// <summary>A type as one writes it: "Factory&lt;Int32, Cell&gt;", "Cell.Factory".</summary>
    public static string Of(Type type)
    {
        var name = type.IsNested && !type.IsGenericParameter ? $"{type.DeclaringType!.Name}.{type.Name}" : type.Name;
        if (!type.IsGenericType) return name;
        var mark = name.IndexOf('`');
        return $"{(mark < 0 ? name : name[..mark])}<{string.Join(", ", type.GetGenericArguments().Select(Of))}>";
    }
}
