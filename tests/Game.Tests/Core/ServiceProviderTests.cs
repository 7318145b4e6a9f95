/*
 * Tests who provides a service and what the implementations are told when this changes. NotingTill
 * writes each notice into a shared list, and its two subclasses both register with the provider
 * whose default is WoodenTill, so they replace each other. The tests install them directly, from
 * an asset and from a behaviour, and finally ask for the same service with another default.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Core;
using Xunit;

namespace Game.Tests.Core;

public interface ITill
{
    string Name { get; }
}

/// <summary>Writes down what it is told, and what the provider answers meanwhile.</summary>
public abstract class NotingTill : DataAsset, ITill, IServiceImplementation
{
    /// <summary>
    /// Static and so shared by all tills; a test that compares it has to clear it first.
    /// </summary>
    public static readonly List<string> Notes = [];

    protected abstract ITill Current { get; set; }
    public void SetSelfAsImplementation() => Current = this;
    /// <summary>
    /// The former holder is null for the very first implementation, which is then noted as
    /// following "nobody".
    /// </summary>
    public void OnSetAsImplementation(object previous) => Notes.Add($"{Name} follows {(previous as ITill)?.Name ?? "nobody"}");
    /// <summary>
    /// Current is already the successor at this moment, so its name can be noted.
    /// </summary>
    public void OnRemovedAsImplementation() => Notes.Add($"{Name} gives way to {Current.Name}");
}

public sealed class WoodenTill : NotingTill
{
    protected override ITill Current
    {
        get => ServiceProvider<ITill, WoodenTill>.Implementation;
        set => ServiceProvider<ITill, WoodenTill>.Implementation = value;
    }
}

/// <summary>
/// Deliberately uses the same provider as WoodenTill: with itself as the second type it would
/// address another one.
/// </summary>
public sealed class BrassTill : NotingTill
{
    protected override ITill Current
    {
        get => ServiceProvider<ITill, WoodenTill>.Implementation;
        set => ServiceProvider<ITill, WoodenTill>.Implementation = value;
    }
}

public class ServiceProviderTests
{
    [Fact]
    public void EachImplementationLearnsOfItsPlaceOnce()
    {
        using TestRun game = new();
        NotingTill.Notes.Clear();
        BrassTill brass = DataAsset.Create<BrassTill>("Brass");

        brass.SetSelfAsImplementation();
        // Setting the same implementation again must send no notices.
        brass.SetSelfAsImplementation();
        // Null doesn't leave the service empty but brings back the default.
        ServiceProvider<ITill, WoodenTill>.Implementation = null;
        Assert.Equal("WoodenTill", ServiceProvider<ITill, WoodenTill>.Implementation.Name);

        // Installing Brass first makes the default, hence the opening line. In each change the old
        // one is told before the new one.
        Assert.Equal(
        [
            "WoodenTill follows nobody",
            "WoodenTill gives way to Brass", "Brass follows WoodenTill",
            "Brass gives way to WoodenTill", "WoodenTill follows Brass",
        ], NotingTill.Notes);
    }

    [Fact]
    public void ContentInstallsImplementationsInItsOrderAndPassesOverAllElse()
    {
        using TestRun game = new(
            ("assets/tills.json", """
                [
                  { "type": "BrassTill", "name": "Brass" }, { "type": "WoodenTill", "name": "Oak" }, { "type": "IntVariable", "name": "NoTill" },
                  { "type": "ServicesRegistererAsset", "name": "Tills", "services": { "services": ["@Oak", "@NoTill", "@Brass"] } }
                ]
                """),
            ("templates/Shop.json", """{ "ServicesRegistererBehaviour": { "registerOnStart": true, "services": { "services": ["@Oak"] } } }"""));
        // Registers in list order: Oak, then NoTill, which is no service and is skipped, then
        // Brass, which stays as the last.
        Library.Get<ServicesRegistererAsset>("Tills").RegisterServices();
        Assert.Equal("Brass", ServiceProvider<ITill, WoodenTill>.Implementation.Name);

        EngineObject.Instantiate(Templates.Get("Shop"));
        // The behaviour registers when it starts, which takes a frame.
        game.Frame();
        Assert.Equal("Oak", ServiceProvider<ITill, WoodenTill>.Implementation.Name);
    }

    [Fact]
    public void ASecondProviderOfAServiceSharesTheFirstOnes()
    {
        using TestRun game = new();
        // This access must come first, as it claims the service for the provider with WoodenTill.
        // The second provider then gives the same object and has no default of its own.
        ITill first = ServiceProvider<ITill, WoodenTill>.Implementation;
        Assert.Same(first, ServiceProvider<ITill, BrassTill>.Implementation);
        Assert.Null(ServiceProvider<ITill, BrassTill>.DefaultImplementation);
        Assert.Contains(game.Host.Logged, static entry => entry.Message.EndsWith("Duplicate initialization of the service Game.Tests.Core.ITill!"));
    }
}
