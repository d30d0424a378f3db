using System.Reflection;

namespace Halvane.Tests;

/// <summary>Passes every call on to the real plug-in, and then may change its answers.</summary>
class LyingGpu : DispatchProxy
{
    readonly HalvaneGpu m_honest = new();

    /// <summary>Gets the name of the operation, its arguments to change, and the honest result.</summary>
    public Func<string, object?[], object?, object?> Answer { get; set; } = static (_, _, result) => result;

    /// <summary>How often the plug-in was called.</summary>
    public int Calls { get; private set; }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments)
    {
        Calls++;
        var result = method!.Invoke(m_honest, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        return Answer(method.Name, arguments!, result);
    }
}
