/*
 * Tests the state support that Halvane gives to classes such as Voyage, and the attributes that
 * tools read by reflection. The first two tests change an array after handing over the Chart that
 * holds it, to see who has a copy and who shares it. The others look for attributes on types and
 * fields, first on the classes here and then on those of the framework.
 */
using System.Reflection;
using Halvane;

namespace Outside;

public sealed class StateTests
{
    const BindingFlags Fields = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public;

    [Fact]
    public void A_collection_tells_of_its_edits_and_keeps_its_own_copies()
    {
        var (voyage, chart) = (new Voyage(), new Chart([3, 5]));
        voyage.Charts.Add(chart);
        // Copying the struct alone would still share the array. The list must have taken a
        // snapshot on Add, so it keeps its 3.
        chart.Depths[0] = 9;
        Assert.Equal((3, 1), (voyage.Charts[0].Depths[0], voyage.Told.Count));
        voyage.Charts.Clear();
        Assert.Equal([StateListMutationKind.Add, StateListMutationKind.Clear], voyage.Told);
    }

    [Fact]
    public void An_edit_is_captured_with_copies_or_with_the_very_items()
    {
        var chart = new Chart([3, 5]);
        var edit = StateListMutation<Chart>.CreateReplacement([chart]);
        // The detached capture copies each chart's array and still has 3 after the change; the
        // identity capture holds the same array and shows 9.
        var (copied, same) = (edit.Capture<DetachedStateCollectionElement<Chart>>(), edit.Capture<IdentityStateCollectionElement<Chart>>());
        chart.Depths[0] = 9;
        Assert.Equal((3, 9), (copied[0].Depths[0], same[0].Depths[0]));
    }

    [Fact]
    public void A_tool_finds_what_is_marked_for_it()
    {
        Type[] types = [typeof(Voyage), typeof(Race), typeof(Chart)];
        // Race derives from Voyage and isn't found even with inherit set, so these marks hold only
        // for the class that bears them.
        Assert.Equal([typeof(Voyage)], types.Where(type => type.IsDefined(typeof(PropertySourceAttribute), inherit: true)));
        Assert.Equal([typeof(Voyage)], types.Where(type => type.IsDefined(typeof(StateRuntimeDeserializationAttribute), inherit: true)));
        Assert.Equal(["speed"], typeof(Voyage).GetFields(Fields).Where(field => field.IsDefined(typeof(OptInParameterAttribute))).Select(field => field.Name));
    }

    [Fact]
    public void A_tool_learns_from_the_frameworks_fields_how_to_show_them()
    {
        Assert.Equal(("mode", "Loop"), Of<VisibleWhenAttribute>(typeof(MarqueeModifier), "gap") is var gap ? (gap.Field, gap.Label) : default);
        Assert.Equal("@pointerRouting", Of<OptionsAttribute>(typeof(InteractiveModifierBase), "routingProfile").Key);
        Assert.Equal(1, Of<EscapeTextAreaAttribute>(typeof(StringParseRule), "patterns").MinLines);
        // The result isn't needed: Of itself fails when the field or its attribute is missing.
        Of<PaddingBoxAttribute>(typeof(GlyphoraBase), "padding");

        // A condition speaks of a neighbour and of one of its values.
        var conditions = 0;
        // DeclaredOnly keeps a field from being counted again for each type derived from its own.
        foreach (var field in typeof(GlyphoraBase).Assembly.GetTypes().SelectMany(type => type.GetFields(Fields | BindingFlags.DeclaredOnly)))
            if (field.GetCustomAttribute<VisibleWhenAttribute>() is { } condition)
            {
                conditions++;
                // The condition names a field of the same type, which must be an enum, and one of
                // that enum's names. A misspelt name fails here.
                Assert.Contains(condition.Label, Enum.GetNames(field.DeclaringType!.GetField(condition.Field, Fields)!.FieldType));
            }
        // Shows that the loop did find conditions; a framework field that gains or loses one
        // changes this number.
        Assert.Equal(6, conditions);

        // Reflection finds a private field only on the type that declares it, so callers must name
        // that very type.
        static T Of<T>(Type type, string field) where T : Attribute => Assert.IsType<T>(type.GetField(field, Fields)!.GetCustomAttribute<T>());
    }
}
