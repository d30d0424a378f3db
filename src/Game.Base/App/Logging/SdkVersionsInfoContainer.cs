/*
 * Writes one log entry with the name and version of the assemblies in the process, sorted by name,
 * leaving out the platform's own by how their names begin.
 */
using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>Tells which versions of other people's libraries the game runs with.</summary>
public sealed class SdkVersionsInfoContainer
{
    public void LogSdkVersions() => Log.Info(Describe());

    static string Describe()
    {
        // Assemblies are loaded when first needed, so a library that nothing has used before the
        // call is missing here.
        var libraries = AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetName())
            .Where(name => !name.Name!.StartsWith("System") && !name.Name.StartsWith("Microsoft") && name.Name is not ("netstandard" or "mscorlib"))
            .OrderBy(name => name.Name, StringComparer.Ordinal);
        return $"SDK Versions:\n{string.Concat(libraries.Select(name => $"\t{name.Name}: {name.Version}\n"))}";
    }
}
