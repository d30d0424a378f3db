using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

/// <summary>Writes the members around the state fields of a class: properties that announce their changes, and the tables behind them.</summary>
[Generator(LanguageNames.CSharp)]
public sealed class StateGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) =>
        ClassPipeline.Register(context, static (type, compilation) => StateClass.Read(type, compilation) is { } state ? StateClassWriter.Write(state) : null);
}
