namespace System.Runtime.CompilerServices
{
    /// <summary>What the compiler needs for records and init-only members on netstandard2.0.</summary>
    static class IsExternalInit { }
}
