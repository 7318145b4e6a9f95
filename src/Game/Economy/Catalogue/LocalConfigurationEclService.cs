using Game.Configuration;
using Game.Configuration.Ecl;

namespace Game.Economy.Catalogue;

/// <summary>The catalogue of the configuration tables. What they do not tell the name or the contents of is not in it, and so is neither sold nor given.</summary>
public sealed class LocalConfigurationEclService : LocalBaseEclService
{
    public override IReadOnlyList<IProduct> Products =>
        [.. from row in ConfigurationService.Get<Products>().Values where row.Name != null select new LocalConfigurationProduct(row)];

    public override IReadOnlyList<ITransaction> Transactions =>
        [.. from row in ConfigurationService.Get<Transactions>().Values where row is { Name: not null, Bundle.IsKnown: true } select new LocalConfigurationTransaction(row)];

    public override IProduct GetProduct(string textId) =>
        ConfigurationService.Get<Products>().Values.FirstOrDefault(row => row.Name == textId) is { } found ? new LocalConfigurationProduct(found) : null;

    public override IBundle GetBundle(string textId) =>
        ConfigurationService.Get<Bundles>().Values.FirstOrDefault(row => row.Name == textId) is { IsKnown: true } found
            ? new LocalConfigurationBundle(found)
            : null;

    public override ITransaction GetTransaction(string textId) =>
        ConfigurationService.Get<Transactions>().Values.FirstOrDefault(row => row.Name == textId) is { Bundle.IsKnown: true } found
            ? new LocalConfigurationTransaction(found)
            : null;
}
