/*
 * Tests how properties are found by a dotted path, listed, and animated through bindings. Lamp is
 * a state class whose annotated fields get generated properties, and whose Next makes nested and
 * circular paths possible. xUnit builds a new instance for each test, so changes to the lamp do
 * not leak between them.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Properties;

public sealed partial class PropertyPathTests
{
    [StateSource]
    partial class Lamp
    {
        [StateProperty] float brightness;
        [StateProperty] Lamp? next;
        [StateProperty] float? reach;
        [StateList] List<int>? switches;

        /// <summary>
        /// Has no setter, so it can be read by path but does not resolve as a writable one.
        /// </summary>
        public bool IsLit => brightness > 0;
        public Color Tint { get; set; } = Color.White;
        public Rect Place { get; set; }
    }

    readonly Lamp lamp = new() { Next = new() { Brightness = 2 } };

    [Fact]
    public void Properties_are_read_along_a_path()
    {
        Assert.Equal(2f, PropertyAccessors.Read(lamp, "next.Brightness"));
        Assert.Equal(true, PropertyAccessors.Read(lamp, "Next.IsLit"));
        // ArgumentException appends the parameter name in brackets; the split cuts that off.
        Assert.Equal("Property path is empty.", Assert.Throws<ArgumentException>(() => PropertyAccessors.Read(lamp, " ")).Message.Split(" (")[0]);
        Assert.Equal(
            $"Cannot resolve generated property path 'next.x' on {typeof(Lamp).FullName}.",
            Assert.Throws<InvalidOperationException>(() => PropertyAccessors.Read(lamp, "next.x")).Message);
    }

    [Fact]
    public void A_component_has_the_name_of_its_node()
    {
        var image = new HVRawImage();
        var node = new Node("lamp") { image };
        PropertyPath.Resolve(image, "name")!.Bind().Write(new PropertyBox<string>("moon"));
        Assert.Equal("moon", node.Name);
    }

    [Fact]
    public void Every_writable_property_is_listed_once()
    {
        var paths = new List<PropertyPath>();
        // Closes a cycle. Collect still ends: it lists next.next but does not step into it again.
        lamp.Next!.Next = lamp;

        PropertyPath.Collect(lamp, paths);

        Assert.Equal(
            ["Place", "Tint", "reach", "next", "brightness", "next.Place", "next.Tint", "next.reach", "next.next", "next.brightness"],
            paths.Select(path => path.Path));
        Assert.Null(PropertyPath.Resolve(lamp, "IsLit"));
        Assert.Equal("next.brightness", PropertyPath.Resolve(lamp, "Next.Brightness")!.Path);
    }

    [Fact]
    public void A_property_is_animated_from_where_it_is_and_led_back()
    {
        var writes = 0;
        lamp.Next!.Changed += (IStateChangeSource _, in StateChange _) => writes++;
        var binding = PropertyPath.Resolve(lamp, "next.brightness")!.Bind();
        var state = binding.CreateState();
        var six = PropertyValueAdapters.Get<float>().Write(6);

        Assert.True(state.Retarget(six));
        Assert.False(state.Retarget(six));
        // Halfway from 2 to 6 is 4; applying the same share twice raises Changed only once.
        state.Apply(0.5f);
        state.Apply(0.5f);
        Assert.Equal((4, 1), (lamp.Next.Brightness, writes));

        // Release turns the target back to the base of 2, so half the way from the current 4 gives
        // 3.
        Assert.True(state.Release());
        state.Apply(0.5f);
        Assert.Equal(3, lamp.Next.Brightness);
        state.Rebase();
        state.Restore();
        Assert.Equal(2, lamp.Next.Brightness);

        // A value written from outside becomes the new base on Rebase, so Restore keeps 10. Above,
        // Rebase saw only the animation's own value and kept 2.
        lamp.Next.Brightness = 10;
        state.Rebase();
        state.Restore();
        Assert.Equal(10, lamp.Next.Brightness);
    }
}
