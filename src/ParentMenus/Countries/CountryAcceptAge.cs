using static Pexil.Foundation.OrunAppCountryCode;

namespace Pexil.ParentMenus;

/// <summary>Whether somebody is old enough to agree to the use of his data.</summary>
public interface IAcceptedAge
{
    bool Accept(int age);
}

/// <summary>The age for countries that set none of their own.</summary>
public sealed class DefaultAcceptAge : IAcceptedAge
{
    private const int MinAge = 13;

    public bool Accept(int age) => age >= MinAge;
}

/// <summary>Each country sets an age of its own.</summary>
public sealed class CountryAcceptAge : IAcceptedAge
{
    private static readonly ILog Log = LogFactory.CreateFor<CountryAcceptAge>();

    private readonly DefaultAcceptAge elsewhere = new();
    private readonly ICountryAnalyzer selector = new CountrySelector().Init();

    public bool Accept(int age)
    {
        try
        {
            var country = selector.UserCountry;
            if (country == UN) Log.Error("DefaultAcceptAge country code is UN, return result as default age: {0} >= 13", age);
            if (MinAge(country) is not { } minAge) return elsewhere.Accept(age);
            var result = age >= minAge;
            Log.Debug("Country detected {0}, age {1}, result {2}", country, age, result);
            return result;
        }
        catch (Exception e)
        {
            Log.Error(e, "The country's age is not known: ");
            return elsewhere.Accept(age);
        }
    }

    private static int? MinAge(OrunAppCountryCode country) => country switch
    {
        AT or BG or CY or IT or LT or ES => 14,
        CZ or FR or GR => 15,
        HR or DE or HU or IE or LU or PL or RO or SK or SI or CH or NL => 16,
        _ => null,
    };
}
