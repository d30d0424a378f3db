/*
 * Generates, for a class with the marker attribute, a nested Param class with one descriptor for
 * each usable parameter field, and a property that returns the whole set. Write walks the fields
 * in order and hands out slots; Add and AddContained check a field and build its descriptor
 * expression, and Declare records it in the shared lists of names and lines. Only then is the text
 * put together from those lists. Mistakes are collected along the way and travel with the
 * generated file.
 */
using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

/// <summary>Writes the table of a modifier's parameters: those of its state members that markup and rules can set for a range.</summary>
[Generator(LanguageNames.CSharp)]
public sealed class ParameterGenerator : IIncrementalGenerator
{
    const string Marker = "GenerateParametersAttribute";

    /// <summary>
    /// A null result makes ClassPipeline drop the class, so records and unmarked classes get no
    /// file.
    /// </summary>
    public void Initialize(IncrementalGeneratorInitializationContext context) =>
        ClassPipeline.Register(context, static (type, compilation) => type.Has(Marker) && !type.IsRecord ? Write(type, compilation) : null);

    static GeneratedFile Write(INamedTypeSymbol type, Compilation compilation)
    {
        var names = new List<string>();
        var lines = new List<string>();
        var mistakes = new List<Mistake>();
        var slots = 0;
        foreach (var field in type.GetMembers().OfType<IFieldSymbol>())
        {
            if (field.Attribute("ParameterAttribute") is { } parameter)
            {
                // The slot is taken before the Descriptor option is looked at, so a field without
                // a descriptor still uses up its number. A parameter, a slotless one and another
                // parameter get 0, -1 and 1, and the slot count written is 2.
                var slot = slots++;
                if (parameter.Option("Descriptor", true)) Add(field, "From", parameter, slot);
            }
            else if (field.Attribute("SlotlessParameterAttribute") is { } slotless)
            {
                Add(field, "From", slotless, -1);
            }
            else if (field.Attribute("ParameterContainerAttribute") is { } container)
            {
                // A container has no slot of its own; each marked field of its type takes one.
                foreach (var inner in field.Type.GetMembers().OfType<IFieldSymbol>())
                {
                    if (inner.Attribute("ParameterAttribute") is not { } held) continue;
                    var slot = slots++;
                    if (held.Option("Descriptor", true)) AddContained(field, inner, container, slot);
                }
            }
        }

        var code = new SourceWriter();
        code.OpenClass(type);
        code.Open("public new static class Param");
        foreach (var line in lines) code.Line(line);
        // The nearest base class with a table becomes the parent; classes between without one are
        // passed over.
        var parent = type.WithBases().Skip(1).FirstOrDefault(HasTable) is { } found ? found.Full() + ".Param.All" : "null";
        // Static fields are initialised in textual order, so All must be written after the
        // descriptors it lists.
        code.Line($"public static readonly ParameterDescriptorSet All = new(typeof({type.Short()}), {slots}, {parent}, [{string.Join(", ", names)}]);");
        code.Close();
        code.Line("public override ParameterDescriptorSet Descriptors => Param.All;");
        return new(SourceWriter.FileName(type, "Parameters"), code.CloseClass(), new(mistakes));

        void Add(IFieldSymbol field, string factory, AttributeData options, int slot)
        {
            var state = StateClass.Read(type, compilation)?.Members.FirstOrDefault(member => SymbolEqualityComparer.Default.Equals(member.Field, field));
            if (state is not { Kind: StateMemberKind.Property or StateMemberKind.Field })
            {
                mistakes.Add(Mistake.At(field, Rules.ParameterIsNoState, field.Name));
                return;
            }
            var invalidate = Invalidation(field, options);
            // Without an Invalidate method the member's own hook can serve, but only one that does
            // not ask for the change, as there is none to pass.
            if (invalidate.Length == 0 && state.Hook is not { CanInvalidate: true })
            {
                mistakes.Add(Mistake.At(field, Rules.ParameterWithoutInvalidation, field.Name));
                return;
            }
            var isEnum = field.Type.TypeKind == TypeKind.Enum;
            // An enum field aligned to slot 2 might give
            // ParameterDescriptor.FromEnum(StateAccess.Align, 2, static o => o.Redraw()).
            var line = $"ParameterDescriptor.{factory}{(isEnum ? "Enum" : "")}(StateAccess.{state.Name}, {slot}{invalidate})";
            if (options.Option<string?>("Parser", null) is { } parser) line += $".WithParser({parser})";
            if (options.Option<string?>("Operations", null) is { } operations) line += $".WithOperations({operations})";
            Declare(field, line);
        }

        void AddContained(IFieldSymbol container, IFieldSymbol field, AttributeData options, int slot)
        {
            var invalidate = Invalidation(container, options);
            if (invalidate.Length == 0) mistakes.Add(Mistake.At(container, Rules.ParameterWithoutInvalidation, container.Name));
            // The annotation must go, since a question mark after the type name would break the
            // member access that follows.
            var part = container.Type.WithNullableAnnotation(NullableAnnotation.NotAnnotated).Full();
            Declare(field, $"ParameterDescriptor.From({part}.StateAccess.{Symbols.PublicName(field.Name)}, static ({type.Short()} o) => o.{container.Code()}, {slot}{invalidate})");
        }

        void Declare(IFieldSymbol field, string line)
        {
            var name = Symbols.PublicName(field.Name);
            if (field.Attribute("UnitAttribute")?.ConstructorArguments[0].Value is string units) line += $".WithUnits(\"{units}\")";
            names.Add(name);
            lines.Add($"{field.Type.Visibility(type)} static readonly ParameterDescriptor<{type.Short()}, {field.Type.Full()}> {name} = {line};");
        }

        // The named method, which may want to know the member; here there is none to name.
        string Invalidation(IFieldSymbol field, AttributeData options)
        {
            // The result is empty or starts with a comma, so callers can append it as a last
            // argument and test its length.
            if (options.Option<string?>("Invalidate", null) is not { } name) return "";
            var method = type.WithBases().SelectMany(declaring => declaring.GetMembers(name)).OfType<IMethodSymbol>()
                .FirstOrDefault(candidate => compilation.IsSymbolAccessibleWithin(candidate, type));
            // The text is returned even so, which keeps callers from reporting a missing
            // invalidation as well.
            if (method is null) mistakes.Add(Mistake.At(field, Rules.MethodMissing, field.Name, name, type.Name));
            return $", static o => o.{name}({(method?.Parameters.Any(parameter => !parameter.IsOptional) == true ? "default" : "")})";
        }
    }

    /// <summary>
    /// A generator does not see its own output, so a class in source is judged by its attribute and
    /// a compiled one by its nested Param type.
    /// </summary>
    static bool HasTable(INamedTypeSymbol type) =>
        type.DeclaringSyntaxReferences.Length == 0 ? type.GetTypeMembers("Param").Length > 0 : type.Has(Marker);
}
