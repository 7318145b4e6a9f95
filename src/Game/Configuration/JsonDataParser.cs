using Engine.Content;

namespace Game.Configuration;

/// <summary>Fills tables from their data files: a JSON array with one record for each row and one member for each column.</summary>
public static class JsonDataParser
{
    /// <summary>Adds every row of the table's file. A table without a file stays empty. A mistake ends it with file and line.</summary>
    public static void InjectData(ITable table, TableSchemaAttribute schema, IFileReader reader)
    {
        string fileName = schema.FileName + ".json", text = reader.ReadFileAsText(fileName);
        if (string.IsNullOrWhiteSpace(text)) return;

        Column[] columns = Column.Of(schema.EntityType);
        foreach (ContentNode record in ContentNode.Parse(fileName, text).Items)
        {
            if (record.Kind != NodeKind.Record) throw new ContentException($"{record.Place}: a row has to be a record {{ … }}.");
            AddRow(table, columns, record);
        }
    }

    private static void AddRow(ITable table, Column[] columns, ContentNode record)
    {
        object row = table.CreateEntity();
        foreach (Column column in columns)
        {
            if (record[column.Name] is not { } value) continue;
            try
            {
                column.Write(row, PlainValue.Of(value));
            }
            catch (InvalidCastException fault)
            {
                throw new ContentException($"{value.Place}: column \"{column.Name}\": {fault.Message}");
            }
        }
        try
        {
            table.AddEntity(KeyOf(row, table, columns), row);
        }
        catch (ArgumentException fault)
        {
            throw new ContentException($"{record.Place}: {fault.Message}");
        }
    }

    private static object KeyOf(object row, ITable table, Column[] columns)
    {
        Dictionary<string, object> keyColumns = [];
        foreach (Column column in columns)
            if (column.IsKey) keyColumns[column.Name] = column.Read(row);
        return table.ParsePrimaryKey(keyColumns);
    }
}
