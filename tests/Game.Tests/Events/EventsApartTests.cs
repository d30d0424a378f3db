/*
 * Checks by reflection that the namespaces of events do not depend on one another, except on the
 * one named Shared. s_types holds the types to be judged. UsesOf gathers what a type refers to
 * from its declaration and, through the overload for methods, from its IL; Parts takes compound
 * types apart, and EventOf names the event at either end. A reference passes if both ends have the
 * same event, or if the used end is in Shared or in no event.
 */
using System.CodeDom.Compiler;
using System.Reflection;
using System.Reflection.Emit;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Tests.Events;

/// <summary>Any event can be taken out, since none knows another. What several need is in the folder that they share.</summary>
public sealed class EventsApartTests
{
    /// <summary>
    /// The closing dot matters: EventOf gives null for the bare parent namespace, while for
    /// Zarnock.Game.Events.Shared it cuts the prefix off and takes Shared.
    /// </summary>
    const string Events = "Zarnock.Game.Events.", Shared = "Shared";
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Keyed by the number that the IL reader puts together: one-byte codes as they are, two-byte
    /// codes as a negative short, such as ceq, FE 01, under 0xFE01 = -511.
    /// </summary>
    static readonly Dictionary<short, OpCode> s_opCodes =
        typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    static readonly Type[] s_types = [.. typeof(ContestsInstaller).Assembly.GetTypes().Where(static type => !IsGenerated(type))];

    [Fact]
    public void No_event_uses_another()
    {
        // What the compiler generates for all of them belongs to no event.
        var uses = (from type in s_types let user = EventOf(type) where user is not null from used in UsesOf(type).SelectMany(Parts) let other = EventOf(used)
                    where other is not null && other != user select (Text: $"{type} uses {used}", Other: other)).Distinct().ToList();
        // Guards against an empty pass: were the scan to find nothing, the check below would hold
        // for any code.
        Assert.Contains(uses, static use => use.Other == Shared);
        // Shared is held to the rule too: a type there that uses an event fails, as that event is
        // not its own.
        Assert.All(uses, static use => Assert.True(use.Other == Shared, use.Text));
    }

    /// <summary>Otherwise nobody could tell whose they are.</summary>
    [Fact]
    public void All_types_are_in_the_namespace_of_an_event() =>
        Assert.All(s_types, static type => Assert.False(type.Namespace?.StartsWith("Zarnock", StringComparison.Ordinal) == true && EventOf(type) is null, $"{type}"));

    /// <summary>Tables of all classes are written anew when one of them has gone.</summary>
    static bool IsGenerated(Type type) => type.IsDefined(typeof(GeneratedCodeAttribute)) || type.DeclaringType is { } outer && IsGenerated(outer);

    /// <summary>The name of its folder.</summary>
    static string? EventOf(Type type) =>
        type.Namespace?.StartsWith(Events, StringComparison.Ordinal) == true ? type.Namespace[Events.Length..].Split('.')[0] : null;

    /// <summary>Lists and their like are made of several types.</summary>
    static IEnumerable<Type> Parts(Type type) =>
        type.HasElementType ? Parts(type.GetElementType()!) : type.IsGenericParameter ? [] : type.GetGenericArguments().SelectMany(Parts).Prepend(type);

    /// <summary>
    /// Members are read as declared here, since the parent is a use by itself. Constructors have no
    /// return type, so it is added for methods here and not in the overload that serves both.
    /// </summary>
    static IEnumerable<Type> UsesOf(Type type) =>
    [
        .. type.BaseType is { } parent ? [parent] : Type.EmptyTypes,
        .. type.GetInterfaces(),
        .. type.GetFields(Declared).Select(static field => field.FieldType),
        .. type.GetMembers(Declared).Prepend(type).SelectMany(static member => member.CustomAttributes).SelectMany(static attribute =>
            attribute.ConstructorArguments.Select(static argument => argument.Value as Type).OfType<Type>().Prepend(attribute.AttributeType)),
        .. type.GetConstructors(Declared).SelectMany(UsesOf),
        .. type.GetMethods(Declared).SelectMany(static method => UsesOf(method).Prepend(method.ReturnType)),
    ];

    static IEnumerable<Type> UsesOf(MethodBase method)
    {
        foreach (var parameter in method.GetParameters()) yield return parameter.ParameterType;
        if (method.GetMethodBody() is not { } body) yield break;
        foreach (var local in body.LocalVariables) yield return local.LocalType;
        var code = body.GetILAsByteArray()!;
        for (var at = 0; at < code.Length;)
        {
            var value = (short)code[at++];
            if (value == 0xFE) value = (short)(0xFE00 | code[at++]);
            var operand = s_opCodes[value].OperandType;
            if (operand is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
            {
                // A token may involve type parameters, which can be resolved only with the generic
                // arguments of the class and method around it.
                var member = method.Module.ResolveMember(BitConverter.ToInt32(code, at),
                    method.DeclaringType!.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : null)!;
                // A field or method counts as a use of its declaring type; a call of Resolve for
                // Foo thus yields the container's type and, below, Foo.
                if ((member as Type ?? member.DeclaringType) is { } named) yield return named;
                if (member is MethodInfo { IsGenericMethod: true } generic)
                    foreach (var argument in generic.GetGenericArguments()) yield return argument;
            }
            // The size must be exact, or operand bytes would be read as opcodes. A switch holds a
            // count and that many four-byte targets: three take 4 + 4 * 3 = 16 bytes.
            at += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
