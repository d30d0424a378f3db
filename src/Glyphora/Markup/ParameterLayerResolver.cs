using Zarnock.Engine;

namespace Halvane;

[Unfinished("the written parameter replaces the default as a whole")]
public static class ParameterLayerResolver
{
    public static string? Apply(ReadOnlySpan<char> parameter, ReadOnlySpan<char> defaults) => parameter.ToString();
    public static string? ApplyOpaqueFirst(ReadOnlySpan<char> first, ReadOnlySpan<char> defaults) => first.ToString();
}
