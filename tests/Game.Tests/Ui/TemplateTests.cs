using System.Reflection;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Tests.Ui;

public sealed class TemplateTests
{
    public static TheoryData<Type> Templates => [.. GameTypes.Rooms.SelectMany(room => room.GetTypes())
        .Where(type => type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsAssignableTo(typeof(ITemplate))
            && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null)];

    [Theory, MemberData(nameof(Templates))]
    public void A_template_fills_all_that_its_components_rely_on(Type template)
    {
        using var host = new UiHost();
        var root = ((ITemplate)Activator.CreateInstance(template, nonPublic: true)!).Create().Node;
        var empty =
            from component in root.FindAllBelow<Component>(inactive: true)
            from type in Ancestors(component.GetType())
            from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            where field.IsDefined(typeof(WiredAttribute)) && field.GetValue(component) is null
            select $"{component.GetType().Name}.{field.Name} on \"{component.Name}\"";
        Assert.Empty(empty);
        Assert.Empty(host.Errors);
    }

    static IEnumerable<Type> Ancestors(Type? type)
    {
        for (; type is not null; type = type.BaseType) yield return type;
    }
}
