/*
 * Checks offers whose properties are worked out from data trees bound to them in
 * DataAccessDictionary. A tree asks the game a question by MethodId and picks the entry whose
 * condition the answer meets, or else its default. OfferRun stands in for the game: the tests put
 * answers into GameValues, move the clock or restart, and read the outcome from offer A and the
 * list of errors. Trees come as JSON or as XML in Base64.
 */
using System.Text;
using Game.Promotions;
using Game.Promotions.Offers;
using Xunit;
using static Game.Tests.Promotions.OfferRun;

namespace Game.Tests.Promotions;

public class DataAccessTests
{
    /// <summary>
    /// Each condition starts with its type's name, as it is set in right after "type". The limits
    /// belong to the range, so 20 fits 10 to 20; the text "15" is no integer, and a missing value
    /// is not false.
    /// </summary>
    [Theory]
    [InlineData(""" "IntUserPropertyInfo", "Min": 10, "Max": 20 """, 20, true)]
    [InlineData(""" "IntUserPropertyInfo", "Min": 10, "Max": 20 """, 9, false)]
    [InlineData(""" "IntUserPropertyInfo", "Min": 10, "Max": 20 """, "15", false)]
    [InlineData(""" "FloatUserPropertyInfo", "Min": 0.13, "Max": 0.38 """, 0.125f, false)]
    [InlineData(""" "FloatUserPropertyInfo", "Min": 0.13, "Max": 0.38 """, 0.375f, true)]
    [InlineData(""" "StringUserPropertyInfo", "Expected": "es" """, "es", true)]
    [InlineData(""" "BoolUserPropertyInfo", "Expected": false """, false, true)]
    [InlineData(""" "BoolUserPropertyInfo", "Expected": false """, null, false)]
    public void AConditionDecidesWhetherAnOfferRuns(string condition, object value, bool isMet)
    {
        using OfferRun run = new([Bind("IsEnabled", $$"""
            { "MethodId": 1, "Default": { "Value": false }, "Entries": [{ "UserPropertyInfo": { "type": {{condition}} }, "Value": true }] }
            """)]);
        // The key is the MethodId in the tree. An unmet condition leaves the default, false, and
        // the offer does not run, which is no error.
        run.GameValues[1] = value;
        run.At(1001);
        Assert.Equal(isMet ? "A" : "", Active);
        Assert.Empty(run.Errors);
    }

    [Theory]
    [InlineData("""["level"]""", 1)]
    [InlineData("[]", 2)]
    public void AValueIsRememberedUntilItsEventAndSavedIfAnOfferListsIt(string listed, int afterRestart)
    {
        using OfferRun run = new([$""" "persistenceKeyIds": {listed}, """ + Bind("ActionConfigs", """
            { "MethodId": 1, "PersistenceKey": "level", "PersistenceResetEvents": ["forget"],
              "Default": { "Value": [{ "ActionId": "Buy", "ActionLimit": 2 }] },
              "Entries": [{ "UserPropertyInfo": { "type": "IntUserPropertyInfo", "Max": 5 }, "Value": [{ "ActionId": "Buy", "ActionLimit": 1 }] }] }
            """)]);
        // 5 is within Max, so the entry's limit of 1 applies and is remembered as "level". 6 would
        // give the default, 2, but is not asked for yet.
        run.GameValues[1] = 5;
        Assert.Equal(1, Limit());
        run.GameValues[1] = 6;
        Assert.Equal(1, Limit());
        run.Restart(2000);
        // Saved, the old answer still gives 1. Not listed, it is gone, and 6 gives the default.
        Assert.Equal(afterRestart, Limit());
        // The reset event drops the remembered answer, so both cases now follow the 6.
        Publish("forget");
        Assert.Equal(2, Limit());

        // Zero stands for a missing action and matches none of the expected limits.
        static int Limit() => A.Config.GetAction("Buy", out ActionConfig action) ? action.ActionLimit : 0;
    }

    /// <summary>
    /// The first tree is sound and hides the offer. The second names a type that is not accepted
    /// and the third refers back to its own root; each gives one error and leaves the offer
    /// visible.
    /// </summary>
    [Theory]
    [InlineData("""<Value i:type="x:boolean">false</Value>""", false, 0)]
    [InlineData("""<Value i:type="d:FileInfo" xmlns:d="http://schemas.datacontract.org/2004/07/System.IO"/>""", true, 1)]
    [InlineData("""<Default z:Ref="1"/>""", true, 1)]
    public void ATreeInXmlIsMadeOfKnownTypesOnlyAndHasAnEnd(string value, bool isVisible, int errors)
    {
        string xml = $"""
            <DataNode xmlns="http://schemas.datacontract.org/2004/07/Corvane.PromoSystem" xmlns:i="http://www.w3.org/2001/XMLSchema-instance"
                      xmlns:x="http://www.w3.org/2001/XMLSchema" xmlns:z="http://schemas.microsoft.com/2003/10/Serialization/" z:Id="1">{value}</DataNode>
            """;
        string tree = Convert.ToBase64String(Encoding.UTF8.GetBytes(xml));
        using OfferRun run = new([$$""" "DataAccessDictionary": { "IsVisible": { "PropertyName": "IsVisible", "serializedData": "{{tree}}" } } """]);
        Assert.Equal((isVisible, errors), (A.IsVisible, run.Errors.Count()));
    }

    [Fact]
    public void OnlyListedPropertiesCanBeBound()
    {
        using OfferRun run = new(["""
            "DataAccessDictionary": { "IsEnabled": { "PropertyName": "Name", "jsonSerializedData": "{ \"Value\": \"../x\" }" } }
            """]);
        // The entry's key is a property that can be bound, but PropertyName asks for Name, which
        // has to keep its value.
        Assert.Equal("A", Assert.Single(PromoSystem.Instance.Offers).Config.Name);
    }

    /// <summary>
    /// Uses one name as both key and PropertyName, and sets the tree in as a JSON object, not as
    /// quoted text.
    /// </summary>
    private static string Bind(string property, string tree) =>
        $$""" "DataAccessDictionary": { "{{property}}": { "PropertyName": "{{property}}", "jsonSerializedData": {{tree}} } } """;
}
