/*
 * Binds the table "transactions_localization" to its rows. The primary key is also a foreign key
 * to the "name" of Transactions, and only the tag is marked as optional.
 */
using Game.Configuration.Ecl;

namespace Game.Configuration.Tables;

/// <summary>The text key of each transaction's name.</summary>
[TableSchema("transactions_localization", typeof(TransactionsLocalizationEntity))]
public sealed class TransactionsLocalization : Table<string, TransactionsLocalizationEntity>;

public sealed class TransactionsLocalizationEntity
{
    [PrimaryKey, Column("transaction_name"), ForeignKey(typeof(Transactions), "name")] public string TransactionName { get; private set; }
    [Column("localization_tag"), OptionalValue] public string LocalizationTag { get; private set; }
}
