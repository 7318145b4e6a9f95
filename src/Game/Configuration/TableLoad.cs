namespace Game.Configuration;

/// <summary>One table on its way from its file to its readers.</summary>
internal sealed class TableLoad(Type tableType)
{
    private readonly TaskCompletionSource<ITable> published = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Type TableType => tableType;
    public TableRuntimeInfo Info { get; private set; }
    public ITable Table { get; private set; }
    /// <summary>What went wrong: the table couldn't be read, or a plug-in failed over it.</summary>
    public Exception Fault { get; private set; }
    /// <summary>Ends when everybody may read the table.</summary>
    public Task<ITable> Published => published.Task;

    public void Read(IFileReader reader)
    {
        try
        {
            Info = TableRuntimeInfo.GetTableRuntimeFromType(tableType);
            Table = CreateTable();
            if (SchemaVersionManager.IsCompatibleVersion(Info.Schema.SchemaVersion)) JsonDataParser.InjectData(Table, Info.Schema, reader);
        }
        catch (Exception fault)
        {
            if (Info != null && reader.PassOver(Info.Schema.FileName + ".json", fault.Message))
            {
                Read(reader);
                return;
            }
            Fail(fault);
            Table = CreateTable(); // none of its rows rather than some
        }
    }

    public void Process(IReadOnlyList<IConfigurationPlugin> plugins, IFileReader reader)
    {
        foreach (IConfigurationPlugin plugin in plugins)
        {
            try
            {
                plugin.OnProcessedTable(Table, Info, reader);
            }
            catch (Exception fault)
            {
                Fail(fault);
            }
        }
    }

    public void Finish() => published.SetResult(Table);

    private ITable CreateTable() => (ITable)Activator.CreateInstance(tableType);

    private void Fail(Exception fault)
    {
        Fault = fault;
        Log.Error($"Configuration table {tableType.Name}: {fault.Message}");
    }
}
