using System.ComponentModel;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Xml.Linq;
using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;

namespace Zarnock.Tools.Content;

/// <summary>
/// Lists what of our own code is found by name while the game runs: the fields and properties of settings and saves, and what the container makes.
/// Machine code can then do without the names of all else, and without what nobody calls.
/// </summary>
static class ReflectedMembers
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static int Write(string file)
    {
        var rooms = Array.ConvertAll(["Engine", "Halvane", "Glyphora", "Game.Base", "Game", "Game.Events"], Assembly.Load);
        var list = new XElement("linker", rooms.Select(room => new XElement("assembly", new XAttribute("fullname", room.GetName().Name!),
            room.GetTypes().Where(type => !IsGenerated(type)).Select(Describe))));
        File.WriteAllText(file, list.ToString(), Encoding.UTF8);
        return 0;
    }

    static XElement Describe(Type type)
    {
        var element = new XElement("type", new XAttribute("fullname", type.FullName!.Replace('+', '/')));
        if (IsWhole(type)) element.Add(new XAttribute("preserve", "all"));
        else
        {
            element.Add(new XAttribute("preserve", type.GetFields(Declared) is [] ? "nothing" : "fields"));
            if (type.GetConstructors(Declared).Any(constructor => !constructor.IsStatic)) element.Add(Member("method", ".ctor"));
            foreach (var property in type.GetProperties(Declared).Where(property => IsFound(type, property)).DistinctBy(property => property.Name)) element.Add(Member("property", property.Name));
            if (IsFactory(type) && type.GetMethods(Declared).Any(method => method.Name == "Create")) element.Add(Member("method", "Create"));
        }
        return element;

        static XElement Member(string kind, string name) => new(kind, new XAttribute("name", name));
    }

    /// <summary>The console shows any member of its pages, which sort them by category, and MemoryPack calls what it has generated.</summary>
    static bool IsWhole(Type type) => type.IsAssignableTo(typeof(BasePellorDebugContainer)) || type.IsDefined(typeof(MemoryPackableAttribute), inherit: false)
        || Array.Exists(type.GetMembers(Declared), static member => member.IsDefined(typeof(CategoryAttribute), inherit: false));

    static bool IsFound(Type type, PropertyInfo property)
    {
        if (property.GetIndexParameters() is not []) return false;
        if (property.IsDefined(typeof(InjectAttribute)) || property.IsDefined(typeof(JsonPropertyAttribute))) return true;
        return property.GetMethod is { IsPublic: true, IsStatic: false } && !type.IsInterface;
    }

    static bool IsFactory(Type? type) => type is not null && (type.Name.StartsWith("Factory`", StringComparison.Ordinal) || IsFactory(type.BaseType));

    static bool IsGenerated(Type type) => type.Name.Contains('<') || type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false) || type.DeclaringType is { } outer && IsGenerated(outer);
}
