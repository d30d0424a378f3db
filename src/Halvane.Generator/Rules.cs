/*
 * Holds the descriptors for the mistakes found while state classes and pooled buffers are checked.
 * Error builds each one with the same category and severity, so a single report is enough to fail
 * the build. The messages are format strings filled by position, so a placeholder's number and the
 * order of the arguments where the rule is reported have to change together.
 */
using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

/// <summary>Every mistake that the generator reports. Each message says what to mend.</summary>
static class Rules
{
    public static readonly DiagnosticDescriptor NotPartial = Error("HV0001", "A state class must be partial",
        "'{0}' holds state, so it must be declared partial");

    /// <summary>
    /// StateClass.MethodsNamed reports this with the field, the method and the class, in that
    /// order. In the rules on wrong parameters the method comes first and the field second.
    /// </summary>
    public static readonly DiagnosticDescriptor MethodMissing = Error("HV0002", "A named method is missing",
        "'{0}' names the method '{1}', but neither '{2}' nor a base class has one that it may call");

    public static readonly DiagnosticDescriptor HookShape = Error("HV0003", "A method called after a change has the wrong parameters",
        "'{0}' is called after a change of '{1}', so its parameters must be (), (StateMember), "
        + "({2} previous, {2} current) or (StateMember, {2} previous, {2} current); 'current' may be 'ref'");

    public static readonly DiagnosticDescriptor ValidatorShape = Error("HV0004", "A validator has the wrong parameters",
        "'{0}' checks '{1}', so it must take one parameter: {2}");

    public static readonly DiagnosticDescriptor ListHookShape = Error("HV0005", "A method called after an edit has the wrong parameters",
        "'{0}' is called after an edit of '{1}', so its parameters must be (), (StateMember), (in {2}) or (StateMember, in {2})");

    public static readonly DiagnosticDescriptor ListType = Error("HV0006", "A state list needs a list",
        "'{0}' is a state list, so it must be an array, a List, a StyledList or a TypedList, not {1}");

    public static readonly DiagnosticDescriptor LinkHandlerShape = Error("HV0007", "A method that gets linked changes has the wrong parameters",
        "'{0}' gets the changes of what '{1}' refers to, so its parameters must be () or (IStateChangeSource, in StateChange)");

    /// <summary>
    /// Raised when [StateLink] names no method and neither the class nor a base can publish, so
    /// both remedies in the message apply.
    /// </summary>
    public static readonly DiagnosticDescriptor LinkWithoutListeners = Error("HV0008", "A link leads nowhere",
        "Changes of what '{0}' refers to have nowhere to go: name a method in [StateLink], or make '{1}' a [StateSource]");

    /// <summary>
    /// Abstract classes and those derived from EngineObject are exempt. The constructor's
    /// accessibility is not looked at, hence the last words of the message.
    /// </summary>
    public static readonly DiagnosticDescriptor NoEmptyConstructor = Error("HV0009", "A state class needs a parameterless constructor",
        "'{0}' can be copied, so it needs a constructor without parameters; it may be private");

    /// <summary>
    /// A passive field is not held to this, since StateMemberModel.Read returns before the check.
    /// </summary>
    public static readonly DiagnosticDescriptor ReadOnlyField = Error("HV0010", "A state field can't be read-only",
        "'{0}' is state that is set, copied and restored, so it can't be read-only");

    public static readonly DiagnosticDescriptor ParameterIsNoState = Error("HV0011", "A parameter must be a state member",
        "'{0}' is a parameter, so it needs [StateProperty], [NumberStateProperty] or [StateField] too");

    public static readonly DiagnosticDescriptor ParameterWithoutInvalidation = Error("HV0012", "A parameter must be able to announce itself",
        "'{0}' changes for a range without being set, so name a method in Invalidate, or one in its state attribute that takes no previous value");

    public static readonly DiagnosticDescriptor BufferCopied = Error("HV0013", "A pooled buffer must be changed in place",
        "'{0}' gives out a copy of its buffer each time it is used, so changes get lost and arrays are returned twice: make it a field that is not read-only");

    public static readonly DiagnosticDescriptor InjectedTypeIsHidden = Error("HV0014", "The container must know the type of what it fills",
        "'{0}' is filled by the container, so '{1}' must be internal or public");

    /// <summary>
    /// Reading stops at this mistake, so a record gets no generated members and no further messages
    /// from its fields.
    /// </summary>
    public static readonly DiagnosticDescriptor Record = Error("HV0015", "A record can't hold state",
        "'{0}' holds state, which belongs to one object, but a record is compared by its values: make it a class");

    /// <summary>
    /// The arguments are the field, the name it would get and the class.
    /// </summary>
    public static readonly DiagnosticDescriptor NameTaken = Error("HV0016", "A state field's name is taken",
        "'{0}' would be known as '{1}', but '{2}' has something else of that name: give the field another one");

    static DiagnosticDescriptor Error(string id, string title, string message) =>
        new(id, title, message, "State", DiagnosticSeverity.Error, isEnabledByDefault: true);
}
