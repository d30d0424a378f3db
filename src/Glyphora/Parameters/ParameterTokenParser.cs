namespace Halvane;

/// <summary>Reads one token, already without quotes and escapes.</summary>
public delegate bool ParameterTokenParser<TValue>(ReadOnlySpan<char> token, out TValue value);
