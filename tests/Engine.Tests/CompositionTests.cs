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

    private class Shop : Component, IInstaller
    {
        [Inject] private readonly Cat cat = null!;
        [Inject] private void Construct() => Log.Add("shop has its services");
        public void Install(Bindings bind) => bind.Single(_ => new Worker(cat.GetType().Name)).WithInterfaces();
    }

    public class Visitor : Component
    {
        [Inject] private readonly Worker worker = null!;
        protected override void Wake() => Log.Add($"woke with {worker.GetType().Name}");
    }

    private class Record(string name)
    {
        [Inject] private readonly Record[] others = [];
        [Inject(Optional = true)] private readonly Dog dog = new();
        public int Fillings;
        [Inject] private void Construct() => Fillings++;
        public string Seen => $"{name}: {string.Join("", others.Select(o => o.Name + o.Fillings))} {dog.GetType().Name}";
        public string Name => name;
    }

    private class Chicken(Egg egg) { public Egg Egg => egg; }
    private class Egg(Chicken chicken) { public Chicken Chicken => chicken; }
    private class Kennel(Owner owner) { public Owner Owner => owner; }

    private class Collar { public string Name = "plain"; }
    private class Shelter([Inject(Id = "red")] Collar red, Collar own, Collar[] plain)
    {
        public readonly string Text = $"{red.Name} {own.Name} {plain.Length}";
    }

    private static Context Bound(Action<Bindings> install) => new(null, new Installer(install));

    [Fact]
    public void Every_form_of_binding_answers_as_it_was_bound()
    {
        var context = Bound(bind =>
        {
            bind.Single<Cat>();
            bind.Single<Cat>().As<IPet>();
            bind.New<Dog>().As<IPet>().AndSelf();
            bind.For(consumer => new Named(consumer));
            bind.Instance("curly").Under("tail");
            bind.Single<Derived>();
            bind.New<Owner>();
            bind.Instance(new Collar { Name = "red" }).Under("red");
            bind.New(_ => new Collar { Name = "for shelters" }).OnlyFor<Shelter>();
            bind.Single<Collar>();
        });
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
        Assert.Equal("red for shelters 2", context.Make<Shelter>().Text);
        Assert.Equal(("red", "plain"), (context.Get<Collar>("red").Name, context.Get<Collar>().Name));
        Assert.Null(context.Find<Worker>());

        var child = new Context(context, new Installer(bind => bind.Instance<IPet>(new Cat())));
        Assert.IsType<Cat>(child.Get<IPet>());
        Assert.Equal(3, child.All<IPet>().Count);
        Assert.Same(child, child.Get<Context>());
    }

    [Fact]
    public void Records_that_are_handed_in_may_refer_to_each_other_and_are_filled_once()
    {
        Record first = new("first"), second = new("second");
        var context = Bound(bind =>
        {
            bind.Instance(first);
            bind.Instance(second);
            bind.Instance(second).Under("again");
        });
        context.Begin();
        Assert.Equal("first: first1second1 Dog", first.Seen);
        Assert.Equal("second: first1second1 Dog", second.Seen);
    }

    [Fact]
    public void What_cannot_be_made_is_named_with_all_who_need_it()
    {
        string Problem(Action<Context> ask, Action<Bindings> install) => Assert.Throws<CompositionException>(() => ask(Bound(install))).Message;

        Assert.Equal("Nothing answers for IPet, the 'pet' of Owner (Kennel → Owner)", Problem(c => c.Get<Kennel>(), bind =>
        {
            bind.Single<Kennel>();
            bind.Single(context => context.Make<Owner>());
        }));
        Assert.Equal("Chicken needs itself (Chicken → Egg)", Problem(c => c.Get<Chicken>(), bind =>
        {
            bind.Single<Chicken>();
            bind.New<Egg>();
        }));
        Assert.Equal("Nothing answers for IPet", Problem(c => c.Get<IPet>(), _ => { }));
        Assert.Equal("Cat is no Owner", Problem(_ => { }, bind => bind.Single<Cat>().As<Owner>()));
    }

    [Fact]
    public void One_service_that_cannot_be_made_keeps_no_other_from_its_turn()
    {
        var context = Bound(bind =>
        {
            bind.Single<Worker>(_ => throw new InvalidOperationException("as the test asks")).WithInterfaces();
            bind.Single(_ => new Worker("other")).WithInterfaces();
        });
        Assert.Contains("as the test asks", Assert.Throws<CompositionException>(context.Initialize).Message);
        Assert.Equal(["other.init"], Log);
    }

    [Fact]
    public void A_scene_has_services_of_its_own_that_start_after_its_objects_and_end_with_it()
    {
        Asset("scenes/Shop.json", """[ { "name": "visitor", "Visitor": {} }, { "name": "shop", "active": false, "Shop": {} } ]""");
        Asset("scenes/Street.json", """[ { "name": "nothing" } ]""");
        var project = Context.StartProject(new Installer(bind =>
        {
            bind.Single<Cat>();
            bind.Single(_ => new Worker("late")).WithInterfaces().InOrder(5);
            bind.Single(_ => new Worker("early")).WithInterfaces().InOrder(-5);
        }));
        Assert.Equal(["early.init", "late.init"], Log);
        Log.Clear();

        Load("Shop");
        Assert.Equal(["early.tick", "late.tick", "shop has its services", "woke with Worker", "Cat.init"], Log);
        Log.Clear();
        Load("Street");
        Assert.Equal(["early.tick", "late.tick", "Cat.tick", "Cat.gone"], Log);
        Log.Clear();
        project.Dispose();
        Assert.Equal(["late.gone", "early.gone"], Log);
    }
}
