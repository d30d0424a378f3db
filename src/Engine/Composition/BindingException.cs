namespace Zarnock.Engine.Composition;

/// <summary>The bindings don't add up: something is missing, there twice, or needs itself.</summary>
public sealed class BindingException(string message, Exception? cause = null) : Exception(message, cause);
