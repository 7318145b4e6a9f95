/*
 * Reads table files and collects their mistakes as texts instead of stopping at the first. Run
 * works in two passes: ReadRows turns the records of all tables into row objects, then
 * FindLostReferences and ReadTests look things up in those rows. TryTo and Report turn failed
 * conversions into mistakes with a place. An empty result means that nothing was found.
 */
using Engine.Content;
using Game.Configuration;

namespace Game.Tests.Configuration;

/// <summary>Goes through the files of all tables and names every mistake by file, line and column.</summary>
internal sealed class TableCheck(IFileReader reader)
{
    private readonly List<string> mistakes = [];
    /// <summary>
    /// Each row keeps the node it was read from, so later checks can still tell its place.
    /// </summary>
    private readonly Dictionary<Type, List<(ContentNode Node, object Row)>> rows = [];

    public static IReadOnlyList<string> Run(IFileReader reader, params IReadOnlyList<Type> tables)
    {
        TableCheck check = new(reader);
        TableRuntimeInfo[] infos = [.. tables.Select(TableRuntimeInfo.GetTableRuntimeFromType)];
        // All rows have to be there before references are followed, since a table may refer to one
        // further down the list. A table that is referred to must be among those passed, or its
        // lookup throws.
        foreach (TableRuntimeInfo info in infos) check.rows[info.TableType] = check.ReadRows(info);
        foreach (TableRuntimeInfo info in infos)
        {
            // References come before the tests of the same table, because ReadTests writes test
            // values into the rows.
            check.FindLostReferences(info);
            check.ReadTests(info);
        }
        return check.mistakes;
    }

    private List<(ContentNode, object)> ReadRows(TableRuntimeInfo info)
    {
        List<(ContentNode, object)> found = [];
        ITable table = (ITable)Activator.CreateInstance(info.TableType);
        foreach (ContentNode record in ReadList(info.Schema.FileName + ".json", isNeeded: true))
        {
            object row = table.CreateEntity();
            Column[] columns = Column.Of(info.Schema.EntityType);
            foreach (Column column in columns)
            {
                // Each column is tried on its own, so one bad value doesn't hide the next; the
                // property then keeps its default, as a price of "five" leaves 0.
                if (record[column.Name] is { } value) TryTo(value, column.Name, () => column.Write(row, PlainValue.Of(value)));
                else if (!column.IsOptional) Report(record, column.Name, "is missing");
            }
            foreach ((string name, ContentNode value) in record.Members)
                if (!Array.Exists(columns, column => column.Name == name)) Report(value, name, "is no column of this table");
            // The table serves only to find faulty or repeated keys, which it answers with an
            // exception.
            TryTo(record, "key", () => table.AddEntity(
                table.ParsePrimaryKey(columns.Where(column => column.IsKey).ToDictionary(column => column.Name, column => column.Read(row))), row));
            // Rows with mistakes are kept too, so that references and tests aimed at them don't
            // give further mistakes.
            found.Add((record, row));
        }
        return found;
    }

    private void FindLostReferences(TableRuntimeInfo info)
    {
        foreach (Column column in Column.Of(info.Schema.EntityType).Where(column => column.ForeignKey != null))
        {
            Type rowType = TableRuntimeInfo.GetTableRuntimeFromType(column.ForeignKey.Table).Schema.EntityType;
            // Without a named column the reference means the key of the other table, which must
            // then be a single column.
            Column target = Column.Of(rowType).Single(other => column.ForeignKey.Column == null ? other.IsKey : other.Name == column.ForeignKey.Column);
            HashSet<object> known = [.. rows[column.ForeignKey.Table].Select(row => target.Read(row.Row))];
            // Null and an empty text count as no reference, but zero is looked up like any other
            // number.
            foreach ((ContentNode node, object row) in rows[info.TableType])
                if (column.Read(row) is { } value and not "" && !known.Contains(value))
                    Report(node, column.Name, $"names \"{value}\", which {column.ForeignKey.Table.Name} doesn't have");
        }
    }

    private void ReadTests(TableRuntimeInfo info)
    {
        foreach (ContentNode test in ReadList($"table_+abtest+{info.Schema.TableName}.json", isNeeded: false))
        {
            string name = test["column"]?.Text;
            Column column = Column.Find(info.Schema.EntityType, name);
            // Every column in "pk" has to match. If no row does, Find gives a default tuple, whose
            // Row is null.
            object row = rows[info.TableType].Find(
                row => test["pk"].Members.All(key => Equals(PlainValue.Of(key.Value), Column.Find(info.Schema.EntityType, key.Key)?.Read(row.Row)))).Row;
            if (column == null) Report(test, name, "is no column of this table");
            else if (row == null) Report(test, name, "is to change in a row that isn't there");
            else
            {
                // Taken before the loop, because each group overwrites the value in the row.
                object own = column.Read(row);
                foreach ((string group, ContentNode value) in test["group_values"].Members)
                {
                    TryTo(value, name, () => column.Write(row, PlainValue.Of(value)));
                    // The value is read back after writing, so both sides have the column's type.
                    // With 1 in the table and 3 for Control, this reports the 3.
                    if (group == "Control" && !Equals(column.Read(row), own))
                        Report(value, name, $"is {own} in the table itself; the control group has to have the same");
                }
            }
        }
    }

    private IReadOnlyList<ContentNode> ReadList(string fileName, bool isNeeded)
    {
        if (!reader.FileExists(fileName))
        {
            // Only the table itself has to exist; having no file of tests is fine.
            if (isNeeded) mistakes.Add($"{fileName} is missing.");
            return [];
        }
        try
        {
            ContentNode list = ContentNode.Parse(fileName, reader.ReadFileAsText(fileName));
            if (list.Kind != NodeKind.List) mistakes.Add($"{list.Place}: a list is expected here.");
            return list.Items;
        }
        catch (ContentException fault)
        {
            // A file that can't be parsed gives one mistake and no records, and the check goes on.
            mistakes.Add(fault.Message);
            return [];
        }
    }

    private void TryTo(ContentNode place, string column, Action act)
    {
        try
        {
            act();
        }
        catch (Exception fault) when (fault is InvalidCastException or ArgumentException)
        {
            Report(place, column, fault.Message);
        }
    }

    private void Report(ContentNode place, string column, string what) => mistakes.Add($"{place.Place}: \"{column}\": {what}");
}
