/*
 * Compiles small declarations in memory, runs StateGenerator and PooledBufferAnalyzer over them
 * and looks at the diagnostics the two report. A row holds the declaration, the expected id and a
 * fragment of the message; an empty id marks a declaration that must pass without any report and
 * compile together with the generated code.
 */
using System.Collections.Immutable;
using Halvane.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Halvane.Tests.State;

/// <summary>A wrong declaration is answered by one message that names the member and says what to mend.</summary>
public sealed class DeclarationMistakeTests
{
    /// <summary>
    /// These are the assemblies the running test host was started with, listed as paths in one
    /// string. The snippets need them to resolve both the base library and the attributes of
    /// Halvane.
    /// </summary>
    static readonly ImmutableArray<MetadataReference> s_references =
        [.. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(path => MetadataReference.CreateFromFile(path))];

    /// <summary>
    /// Names clash with more than what the snippet declares: 'members' would become Members, which
    /// is also the name of the generated nested class, and 'c' would become the name of its own
    /// class C. The rows with an empty id are close neighbours of wrong ones, such as a buffer
    /// given out by ref instead of by value.
    /// </summary>
    [Theory]
    [InlineData("class C { [StateProperty] int size; }", "HV0001", "'C' holds state, so it must be declared partial")]
    [InlineData("class Outer { partial class C { [StateProperty] int size; } }", "HV0001", "'Outer'")]
    [InlineData("partial class C { [StateProperty(\"Missing\")] int size; }", "HV0002", "'size' names the method 'Missing'")]
    [InlineData("partial class C { [StateProperty(nameof(M))] int size; void M(string text) { } }", "HV0003", "(int previous, int current)")]
    [InlineData("partial class C { [StateProperty(Validator = nameof(M))] int size; void M() { } }", "HV0004", "'M' checks 'size'")]
    [InlineData("partial class C { [StateList(nameof(M))] int[] sizes; void M(int size) { } }", "HV0005", "in StateListMutation<int>")]
    [InlineData("partial class C { [StateList] HashSet<int> sizes; }", "HV0006", "not HashSet<int>")]
    [InlineData("[StateSource] partial class C { [StateProperty, StateLink(nameof(M))] C inner; void M(int size) { } }", "HV0007", "'M' gets the changes")]
    [InlineData("partial class C { [StateProperty, StateLink] PropertyValue value; }", "HV0008", "make 'C' a [StateSource]")]
    [InlineData("partial class C { C(int size) { } [StateProperty] int size; }", "HV0009", "'C' can be copied")]
    [InlineData("partial class C { [StateProperty] readonly int size; }", "HV0010", "'size' is state")]
    [InlineData("[StateSource] partial record C { [StateProperty] int size; }", "HV0015", "'C' holds state")]
    [InlineData("partial class C { [StateList] List<int> members; }", "HV0016", "'members' would be known as 'Members'")]
    [InlineData("partial class C { [StateProperty] bool marked; }", "HV0016", "'marked' would be known as 'Marked'")]
    [InlineData("partial class C { [StateProperty] int Size; }", "HV0016", "'C' has something else of that name")]
    [InlineData("partial class C { [StateProperty] int c; }", "HV0016", "'c' would be known as 'C'")]
    [InlineData("partial class C { [StateField] int size; public int Size => size; }", "", "")]
    [InlineData("class A { public int X { get; set; } } partial class C : A { [StateProperty] int way; new int X => 1; [Obsolete(\"\", true)] public int Old => 1; }", "", "")]
    [InlineData("class C { readonly PooledBuffer<int> sizes; }", "HV0013", "'sizes' gives out a copy")]
    [InlineData("class C { PooledBuffer<int> Sizes { get; set; } }", "HV0013", "'Sizes' gives out a copy")]
    [InlineData("partial class C { [StateProperty] int size; PooledBuffer<int> sizes; ref PooledBuffer<int> Sizes => ref sizes; }", "", "")]
    public async Task A_message_says_what_to_mend(string declaration, string id, string message)
    {
        var source = CSharpSyntaxTree.ParseText("using System; using System.Collections.Generic; using Halvane;\n" + declaration, path: "C.cs");
        // Built as a library, because a program without an entry point would be an error of its
        // own.
        var compilation = CSharpCompilation.Create("Mistakes", [source], s_references, new(OutputKind.DynamicallyLinkedLibrary));
        // The generator's own reports land in found, while whole is the compilation with the
        // generated sources added.
        CSharpGeneratorDriver.Create(new StateGenerator()).RunGeneratorsAndUpdateCompilation(compilation, out var whole, out var found);
        // The analyzer gets the compilation from before the generator ran, so it sees only the
        // snippet.
        var analyzed = await compilation.WithAnalyzers([new PooledBufferAnalyzer()]).GetAnalyzerDiagnosticsAsync(TestContext.Current.CancellationToken);

        var reported = found.AddRange(analyzed);
        if (id.Length == 0)
        {
            Assert.Empty(reported);
            // Only errors count, as a snippet may well cause compiler warnings, for instance about
            // a field that is not used.
            Assert.DoesNotContain(whole.GetDiagnostics(TestContext.Current.CancellationToken), problem => problem.Severity == DiagnosticSeverity.Error);
            return;
        }
        // One mistake must give one message from generator and analyzer together; a second report
        // fails the row even if the first is right.
        var mistake = Assert.Single(reported);
        Assert.Equal(id, mistake.Id);
        Assert.Contains(message, mistake.GetMessage());
        // The message must point into the declaration, not into generated code.
        Assert.Equal("C.cs", mistake.Location.GetLineSpan().Path);
    }
}
