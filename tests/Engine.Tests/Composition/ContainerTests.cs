/*
 * Pins down the rules of the composition container: which binding answers a request, how long an
 * instance lives, in what order members are filled, and which mistakes are told. Small nested
 * types serve as the objects to be made, and their texts show which dependency they got. "hello
 * 3", for example, means Hello as the greeting and a bound volume of 3. Each test builds its own
 * containers, so no state passes between tests.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Engine.Tests.Composition;

public sealed class ContainerTests
{
    interface IGreeting { string Text { get; } }
    sealed class Hello : IGreeting { public string Text => "hello"; }
    sealed class Bye : IGreeting { public string Text => "bye"; }
    /// <summary>
    /// Takes the interface that it implements, so as a decorator it receives the binding it wraps
    /// and changes its text to upper case.
    /// </summary>
    sealed class Loud(IGreeting quiet) : IGreeting { public string Text => quiet.Text.ToUpperInvariant(); }

    /// <summary>
    /// The default volume is used when no int is bound for this type, giving "hello 7"; a bound or
    /// given number replaces it.
    /// </summary>
    sealed class Service(IGreeting greeting, int volume = 7)
    {
        public string Said => $"{greeting.Text} {volume}";
    }

    class Base : IInjected
    {
        public List<string> Order { get; } = [];

        /// <summary>
        /// A property without a getter, which serves to record the moment at which the container
        /// sets it.
        /// </summary>
        [Inject] IGreeting First { set => Order.Add("base member"); }

        public virtual void OnInjected() => Order.Add("told");
    }

    sealed class Derived : Base
    {
        [Inject("other")] readonly IGreeting m_other = null!;
        /// <summary>
        /// Stays null when no Service is bound. Other then appends nothing, which is why the test
        /// expects a plain "bye".
        /// </summary>
        [Inject(Optional = true)] readonly Service? m_missing = null;

        public string Other => m_other.Text + m_missing;

        [Inject] IGreeting Second { set => Order.Add("own member"); }
        /// <summary>
        /// A list takes what is bound without an id and may be empty. With Hello bound plainly and
        /// Bye under "other", m_all has one entry and m_none has zero, hence "told 1 0".
        /// </summary>
        [Inject] readonly IReadOnlyList<IGreeting> m_all = null!;
        [Inject] readonly List<Service> m_none = null!;

        public override void OnInjected() => Order.Add($"told {m_all.Count} {m_none.Count}");
    }

    /// <summary>
    /// The word comes from the caller of the factory. Has&lt;string&gt;() answers False because a
    /// value passed to Create does not become a binding, hence "helloFalse".
    /// </summary>
    sealed class Parrot(string word, Container container) { public string Word => word + container.Has<string>(); }

    [Fact]
    public void A_factory_adds_what_its_caller_knows()
    {
        var container = new Container();
        container.Bind<Factory<string, Parrot>>();
        Assert.Equal("helloFalse", container.Resolve<Factory<string, Parrot>>().Create("hello").Word);
        container.Check();
    }

    /// <summary>
    /// A circle that can be closed: Left can exist before its member is set, so Right's constructor
    /// can be given it. Chicken and Egg each need the other in the constructor, so neither can be
    /// made first.
    /// </summary>
    sealed class Left { [Inject] public Right Right = null!; }
    sealed class Right(Left left) { public Left Left => left; }
    sealed class Chicken(Egg egg) { public Egg Egg => egg; }
    sealed class Egg(Chicken chicken) { public Chicken Chicken => chicken; }

    [Fact]
    public void A_binding_decides_what_is_made_how_often_and_for_whom()
    {
        var container = new Container();
        container.Bind<IGreeting, Hello>();
        container.Bind<Service>().PerRequest();
        // Binds one shared instance under the class as well as its interface, all with the id
        // "Ads". Requests without the id do not find it.
        container.BindAll<Bye>("Ads");
        // The number is visible while a Service is being made, but not to a direct request, so
        // Has<int>() is false.
        container.Bind<int>().From(3).OnlyFor<Service>();

        Assert.Same(container.Resolve<IGreeting>(), container.Resolve<IGreeting>());
        Assert.NotSame(container.Resolve<Service>(), container.Resolve<Service>());
        Assert.Equal("hello 3", container.Resolve<Service>().Said);
        Assert.Same(container.Resolve<Bye>("Ads"), container.Resolve<IGreeting>("Ads"));
        Assert.False(container.Has<int>());
        Assert.False(container.Has<Bye>());

        // Enough requests for the making to be compiled, which must notice what changes afterwards.
        for (var i = 0; i < 50; i++) container.Resolve<Service>();
        container.Decorate<IGreeting, Loud>();
        Assert.Equal("HELLO 3", container.Resolve<Service>().Said);
        // Replaces the binding together with its decorator: the text is "bye 3" and not "BYE 3".
        container.Rebind<IGreeting, Bye>();
        for (var i = 0; i < 50; i++) Assert.Equal("bye 3", container.Resolve<Service>().Said);
    }

    [Fact]
    public void A_child_adds_to_its_parent_and_hides_what_it_binds_itself()
    {
        var parent = new Container();
        parent.Bind<IGreeting, Hello>();
        parent.Bind<Service>();
        var child = new Container(parent);
        child.Bind<IGreeting, Bye>();
        child.Bind<Left>().From(c => { Assert.Same(child, c); return new Left(); });

        Assert.Equal("bye", child.Resolve<IGreeting>().Text);
        // A binding of the parent is made with what the parent knows. Although the child is asked,
        // the Service gets the parent's Hello, and not the child's Bye.
        Assert.Equal("hello 7", child.Resolve<Service>().Said);
        // Asking for all joins both containers, the parent's first, whereas a single request takes
        // the child's own binding.
        Assert.Equal(["hello", "bye"], child.ResolveAll<IGreeting>().Select(g => g.Text));
        Assert.Null(parent.TryResolve<Left>());
        Assert.NotNull(child.Resolve<Lazy<Left>>().Value);
    }

    [Fact]
    public void Members_are_filled_base_first_and_then_the_object_is_told()
    {
        var container = new Container();
        container.Bind<IGreeting, Hello>();
        container.Bind<IGreeting, Bye>("other");
        var derived = container.Create<Derived>();
        Assert.Equal(["base member", "own member", "told 1 0"], derived.Order);
        Assert.Equal("bye", derived.Other);
    }

    [Fact]
    public void Values_given_by_hand_go_to_what_asks_for_their_declared_type()
    {
        var container = new Container();
        container.Bind<IGreeting, Hello>();
        // Given values are matched by type and not by position, and they win over bindings: Bye
        // replaces the bound Hello, and 9 replaces the default 7.
        Assert.Equal("bye 9", container.Create<Service>(9, new Bye()).Said);
        // A bare null carries no type to match by, so Argument.Of names the type it stands for.
        Assert.Null(container.Create<Right>(Argument.Of<Left?>(null)).Left);
        Assert.Contains("no use for a given String", Assert.Throws<BindingException>(() => container.Create<Service>("x")).Message);
    }

    [Fact]
    public void Members_may_go_in_circles_and_constructors_may_not()
    {
        var container = new Container();
        container.Bind<Left>();
        container.Bind<Right>();
        // Resolving Left makes Right on the way, whose constructor must get the Left that is still
        // being filled, and not a second one.
        Assert.Same(container.Resolve<Left>(), container.Resolve<Right>().Left);
        Assert.Same(container.Resolve<Right>(), container.Resolve<Left>().Right);

        container.Bind<Chicken>();
        container.Bind<Egg>();
        Assert.Contains("needs itself", Assert.Throws<BindingException>(() => container.Resolve<Chicken>()).Message);
    }

    [Fact]
    public void The_check_tells_everything_that_is_missing_at_once()
    {
        var container = new Container();
        container.Bind<Service>();
        container.Bind<Derived>();
        container.Bind<Chicken>();
        container.Bind<Egg>();
        // Bound twice on purpose. Check does not report this, even though the factory function
        // below asks for a Bye; the ambiguity shows when Bye is really resolved.
        container.Bind<Bye>();
        container.Bind<Bye>();
        container.Bind<List<Bye>>("one").From(c => new List<Bye> { c.Resolve<Bye>() });
        // The given Left satisfies the constructor, so Right does not appear in the message.
        container.Bind<Right>().WithArguments(new Left());
        // What a factory will make is checked too: the int is left to the caller, but Loud's
        // greeting is reported as missing.
        container.Bind<Factory<int, Loud>>();

        var message = Assert.Throws<BindingException>(container.Check).Message;
        // The circle between Chicken and Egg is told once and ahead of the missing bindings.
        // Optional members, lists and parameters with a default do not count as missing.
        Assert.Equal(
        [
            "The container is not complete:",
            "- to be made, ContainerTests.Chicken needs ContainerTests.Egg needs ContainerTests.Chicken",
            "- ContainerTests.Service (parameter greeting): nothing is bound for ContainerTests.IGreeting",
            "- ContainerTests.Derived (member First): nothing is bound for ContainerTests.IGreeting",
            "- ContainerTests.Derived (member m_other): nothing is bound for ContainerTests.IGreeting with id \"other\"",
            "- ContainerTests.Derived (member Second): nothing is bound for ContainerTests.IGreeting",
            "- ContainerTests.Loud (parameter quiet): nothing is bound for ContainerTests.IGreeting",
        ], message.Split('\n'));
        Assert.Contains("2 bindings fit", Assert.Throws<BindingException>(() => container.Resolve<Bye>()).Message);
    }
}
