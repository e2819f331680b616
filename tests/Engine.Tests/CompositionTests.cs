namespace Pexil.Engine.Tests;

public class CompositionTests : GameTest
{
    private static readonly List<string> Log = [];

    public CompositionTests() => Log.Clear();

    private interface IPet;
    private class Cat : IPet;
    private class Dog : IPet;
    private class Named(Type consumer) { public Type Consumer => consumer; }
    private class Owner(IPet pet, IReadOnlyList<IPet> all, Named name, int age = 7, Dog? missing = null)
    {
        public readonly (IPet Pet, IReadOnlyList<IPet> All, Type For, int Age, Dog? Missing) Got = (pet, all, name.Consumer, age, missing);
    }

    private class Pair(List<string> first, List<string> second, Cat cat)
    {
        public readonly string Text = $"{first[0]}{second[0]}{cat.GetType().Name}";
    }

    private class Base
    {
        [Inject] private readonly Cat cat = null!;
        [Inject(Id = "tail")] private readonly string tail = "";
        public string Said = "";
        [Inject] private void Construct(Dog dog) => Said += $"{cat.GetType().Name}{tail}{dog.GetType().Name}";
    }

    private class Derived : Base
    {
        [Inject] private void Init(IPet pet) => Said += $"+{pet.GetType().Name}";
    }

    private class Worker(string name) : IInitializable, ITickable, IDisposable
    {
        public void Initialize() => Log.Add($"{name}.init");
        public void Tick() => Log.Add($"{name}.tick");
        public void Dispose() => Log.Add($"{name}.gone");
    }

    private class Installer(Action<Bindings> install) : IInstaller
    {
        public void Install(Bindings bind) => install(bind);
    }

    private class Shop : Component, IInstaller
    {
        [Inject] private readonly Cat cat = null!;
        public void Install(Bindings bind) => bind.Single(_ => new Worker(cat.GetType().Name)).WithInterfaces();
    }

    public class Visitor : Component
    {
        [Inject] private readonly Worker worker = null!;
        protected override void Wake() => Log.Add($"woke with {worker.GetType().Name}");
    }

    [Fact]
    public void Every_form_of_binding_answers_as_it_was_bound()
    {
        var context = new Context(null, new Installer(bind =>
        {
            bind.Single<Cat>();
            bind.Single<Cat>().As<IPet>();
            bind.New<Dog>().As<IPet>().AndSelf();
            bind.For(consumer => new Named(consumer));
            bind.Instance("curly").Under("tail");
            bind.Single<Derived>();
            bind.New<Owner>();
        }));
        var owner = context.Get<Owner>().Got;
        Assert.IsType<Dog>(owner.Pet);
        Assert.Equal(["Cat", "Dog"], owner.All.Select(p => p.GetType().Name));
        Assert.Equal((typeof(Owner), 7), (owner.For, owner.Age));
        Assert.NotNull(owner.Missing);
        Assert.Same(context.Get<Cat>(), context.Get<Cat>());
        Assert.NotSame(context.Get<Dog>(), context.Get<Dog>());
        Assert.Equal("CatcurlyDog+Dog", context.Get<Derived>().Said);
        Assert.Equal("abCat", context.Make<Pair>(new List<string> { "a" }, new List<string> { "b" }).Text);
        Assert.Equal(3, context.Make<Owner>(3).Got.Age);
        Assert.Null(context.Find<Worker>());

        var child = new Context(context, new Installer(bind => bind.Instance<IPet>(new Cat())));
        Assert.IsType<Cat>(child.Get<IPet>());
        Assert.Equal(3, child.All<IPet>().Count);

        var error = Assert.Throws<InvalidOperationException>(() => new Context(null, new Installer(b => b.Single<Owner>())).Get<Owner>()).Message;
        Assert.Contains("IPet ('pet'), which Owner needs", error);
    }

    [Fact]
    public void A_scene_has_services_of_its_own_that_start_after_its_objects_and_end_with_it()
    {
        TypeTable.Register(typeof(Shop).Assembly);
        Asset("scenes/Shop.json", """[ { "name": "visitor", "CompositionTests.Visitor": {} } ]""".Replace("CompositionTests.", ""));
        Asset("scenes/Street.json", """[ { "name": "nothing" } ]""");
        var project = Context.StartProject(new Installer(bind =>
        {
            bind.Single<Cat>();
            bind.Single(_ => new Worker("late")).WithInterfaces().InOrder(5);
            bind.Single(_ => new Worker("early")).WithInterfaces().InOrder(-5);
        }));
        Assert.Equal(["early.init", "late.init"], Log);
        Log.Clear();

        Asset("scenes/Shop.json", """[ { "name": "visitor", "Visitor": {} }, { "name": "shop", "active": false, "Shop": {} } ]""");
        Load("Shop");
        Assert.Equal(["late.tick", "early.tick", "woke with Worker", "Cat.init"], Log);
        Log.Clear();
        Load("Street");
        Assert.Equal(["late.tick", "early.tick", "Cat.tick", "Cat.gone"], Log);
        Log.Clear();
        project.Dispose();
        Assert.Equal(["early.gone", "late.gone"], Log);
    }
}
