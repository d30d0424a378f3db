using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

/// <summary>Every mistake that the generator reports. Each message says what to mend.</summary>
static class Rules
{
    public static readonly DiagnosticDescriptor NotPartial = Error("HV0001", "A state class must be partial",
        "'{0}' holds state, so it must be declared partial");

    public static readonly DiagnosticDescriptor MethodMissing = Error("HV0002", "A named method is missing",
        "'{0}' names the method '{1}', but neither '{2}' nor a base class has one that it may call");

    public static readonly DiagnosticDescriptor HookShape = Error("HV0003", "A method called after a change has the wrong parameters",
        "'{0}' is called after a change of '{1}', so its parameters must be (), (StateMember), ({2} previous, {2} current) or (StateMember, {2} previous, {2} current); 'current' may be 'ref'");

    public static readonly DiagnosticDescriptor ValidatorShape = Error("HV0004", "A validator has the wrong parameters",
        "'{0}' checks '{1}', so it must take one parameter: {2}");

    static DiagnosticDescriptor Error(string id, string title, string message) =>
        new(id, title, message, "State", DiagnosticSeverity.Error, isEnabledByDefault: true);
}
