using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Halvane.Generator;

/// <summary>
/// The generated half of one class and the mistakes found on the way. Compares by content, so that an edit elsewhere generates nothing anew.
/// </summary>
sealed record GeneratedFile(string Name, string Text, EquatableArray<Mistake> Mistakes)
{
    public void AddTo(SourceProductionContext output)
    {
        foreach (var mistake in Mistakes.Items)
            output.ReportDiagnostic(mistake.ToDiagnostic());
        if (Text.Length > 0)
            output.AddSource(Name, SourceText.From(Text, Encoding.UTF8));
    }
}
