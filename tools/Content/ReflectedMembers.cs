using System.Collections;
using System.ComponentModel;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Xml.Linq;
using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.DebugTools;

namespace Zarnock.Tools.Content;

/// <summary>
/// Lists what of our own code is found by name while the game runs: the fields and properties of settings and saves, and what the container makes.
/// Machine code can then do without the names of all else, and without what nobody calls.
/// </summary>
static class ReflectedMembers
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Any class of these may be made by the container, or come from settings and saves.</summary>
    static readonly Assembly[] s_rooms = Array.ConvertAll(["Engine", "Game.Base", "Game", "Game.Events"], Assembly.Load);

    /// <summary>Of these only what settings and saves hold. Their state objects are kept by <see cref="Halvane.IStateObject"/>, where they are used.</summary>
    static readonly Assembly[] s_frameworks = Array.ConvertAll(["Halvane", "Glyphora"], Assembly.Load);

    public static int Write(string file)
    {
        var types = s_rooms.SelectMany(room => room.GetTypes()).Where(IsMade).ToHashSet();
        foreach (var type in types.Where(IsData).Concat(s_frameworks.SelectMany(room => room.GetTypes())
            .Where(type => type.IsAssignableTo(typeof(DataAsset)) || IsRecord(type) && !type.IsNested)).ToList())
            AddHeld(type);
        var list = new XElement("linker", types.GroupBy(type => type.Assembly).Select(room => new XElement("assembly", new XAttribute("fullname", room.Key.GetName().Name!),
            room.Select(Describe)))).ToString();
        // The compiler starts anew whenever the list is younger than its work.
        if (!File.Exists(file) || File.ReadAllText(file) != list) File.WriteAllText(file, list);
        return 0;

        // Values, records and lists of the frameworks that data holds.
        void AddHeld(Type type)
        {
            if (s_frameworks.Contains(type.Assembly) && (!IsMade(type) || !IsData(type) || !types.Add(type))) return;
            foreach (var field in type.GetFields(Declared).Where(field => !field.IsStatic))
                foreach (var held in PartsOf(field.FieldType))
                    if (s_frameworks.Contains(held.Assembly) && (held.IsValueType || IsRecord(held) || held.IsAssignableTo(typeof(IEnumerable))))
                        AddHeld(held.IsGenericType ? held.GetGenericTypeDefinition() : held);
        }
    }

    static IEnumerable<Type> PartsOf(Type type) =>
        type.HasElementType ? PartsOf(type.GetElementType()!) : type.IsGenericParameter ? [] : type.GenericTypeArguments.SelectMany(PartsOf).Append(type);

    static XElement Describe(Type type)
    {
        var element = new XElement("type", new XAttribute("fullname", type.FullName!.Replace('+', '/')));
        if (IsWhole(type))
        {
            element.Add(new XAttribute("preserve", "all"));
            return element;
        }
        var isData = IsData(type);
        element.Add(new XAttribute("preserve", isData && type.GetFields(Declared) is not [] ? "fields" : "nothing"));
        if (type.GetConstructors(Declared).Any(constructor => !constructor.IsStatic)) element.Add(Member("method", ".ctor"));
        if (!isData)
            foreach (var field in type.GetFields(Declared).Where(field => field.IsDefined(typeof(InjectAttribute)))) element.Add(Member("field", field.Name));
        foreach (var property in type.GetProperties(Declared).Where(property => IsFound(isData, property)).DistinctBy(property => property.Name))
            element.Add(Member("property", property.Name));
        if (IsFactory(type) && type.GetMethods(Declared).Any(method => method.Name == "Create")) element.Add(Member("method", "Create"));
        return element;

        static XElement Member(string kind, string name) => new(kind, new XAttribute("name", name));
    }

    /// <summary>The console shows any member of its pages, which sort them by category, and MemoryPack calls what it has generated.</summary>
    static bool IsWhole(Type type) => type.IsAssignableTo(typeof(BasePellorDebugContainer)) || type.IsDefined(typeof(MemoryPackableAttribute), inherit: false)
        || Array.Exists(type.GetMembers(Declared), static member => member.IsDefined(typeof(CategoryAttribute), inherit: false));

    static bool IsFound(bool isData, PropertyInfo property)
    {
        if (property.GetIndexParameters() is not []) return false;
        if (property.IsDefined(typeof(InjectAttribute)) || property.IsDefined(typeof(JsonPropertyAttribute))) return true;
        return isData && property.GetMethod is { IsPublic: true, IsStatic: false };
    }

    /// <summary>Not what has no objects, and not what only code makes. Nobody outside can ask for what the engine keeps to itself; its records are its files.</summary>
    static bool IsMade(Type type) => !type.IsInterface && !(type.IsAbstract && type.IsSealed) && !IsGenerated(type)
        && !type.IsAssignableTo(typeof(Delegate)) && !type.IsAssignableTo(typeof(Attribute)) && !type.IsAssignableTo(typeof(Exception))
        && (type.Assembly != typeof(EngineObject).Assembly || type.IsVisible || IsRecord(type));

    static bool IsRecord(Type type) => type.GetMethod("<Clone>$", Declared) is not null;

    /// <summary>It may come from settings or saves. What stands in a scene doesn't.</summary>
    static bool IsData(Type type) => !type.IsAssignableTo(typeof(ITemplate)) && (!type.IsAssignableTo(typeof(EngineObject)) || type.IsAssignableTo(typeof(DataAsset)));

    static bool IsFactory(Type? type) => type is not null && (type.Name.StartsWith("Factory`", StringComparison.Ordinal) || IsFactory(type.BaseType));

    static bool IsGenerated(Type type) =>
        type.Name.Contains('<') || type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false) || type.DeclaringType is { } outer && IsGenerated(outer);
}
