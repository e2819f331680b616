namespace Pexil.Engine;

/// <summary>Initialises, ticks and disposes of one context's services: by order number, then in binding order; in reverse at the end.</summary>
internal sealed class ServiceLife(List<Binding> bindings)
{
    private readonly List<Binding> inOrder = [.. bindings.OrderBy(static b => b.Order)];
    private readonly List<ITickable> tickables = [];
    private bool hasBegun;

    public void Initialize(Context context)
    {
        if (hasBegun) return;
        hasBegun = true;
        // All are made before the first one runs. One that cannot be made does not keep the others from their turn either.
        CompositionException? failure = null;
        var services = new List<(Binding Binding, object Service)>();
        foreach (var binding in inOrder)
        {
            try
            {
                if (Is<IInitializable>(binding) || Is<ITickable>(binding)) services.Add((binding, binding.Get(context, binding.Type)));
            }
            catch (Exception e)
            {
                Report.Exception(e, binding.Type.Name);
                failure ??= new($"{binding.Type.Name} cannot be made: {e.Message}");
            }
        }

        foreach (var (binding, service) in services)
            if (Is<ITickable>(binding) && service is ITickable tickable) tickables.Add(tickable);
        foreach (var (binding, service) in services)
            if (Is<IInitializable>(binding) && service is IInitializable initializable) Report.Guard(initializable, static s => s.Initialize());
        if (failure is not null) throw failure;
    }

    public void Tick()
    {
        for (var i = 0; i < tickables.Count; i++) Report.Guard(tickables[i], static s => s.Tick());
    }

    public void Dispose()
    {
        tickables.Clear();
        for (var i = inOrder.Count - 1; i >= 0; i--)
            if (Is<IDisposable>(inOrder[i]) && inOrder[i].Instance is IDisposable service) Report.Guard(service, static s => s.Dispose());
        inOrder.Clear();
    }

    private static bool Is<T>(Binding binding) => Array.IndexOf(binding.Contracts, typeof(T)) >= 0;
}
