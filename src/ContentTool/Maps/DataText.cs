/*
 * Turns an asset object into indented text. `Write` puts the full type name on the first line,
 * then `WriteFields` and `WriteValue` call each other to descend into nested records, with deeper
 * indentation at each level.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Text;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Serializes an object in the format of ".asset" files. Fields with their default value are omitted.</summary>
internal static class DataText
{
    public static string Write(DataAsset data)
    {
        StringBuilder text = new($"{data.GetType().FullName}\n");
        WriteFields(text, data, "  ");
        return text.ToString();
    }

    private static void WriteFields(StringBuilder text, object record, string indent)
    {
        // A fresh instance supplies the defaults to compare with, so the type of each nested
        // record also needs a parameterless constructor.
        object defaults = Activator.CreateInstance(record.GetType())!;
        foreach (StoredField field in FieldTable.Of(record.GetType()).Fields)
        {
            object? value = field.Get(record);
            // Equals compares arrays and lists by reference, so a filled one is written even if
            // its content matches the default.
            if (value is null or ICollection { Count: 0 } || value.Equals(field.Get(defaults))) continue;
            text.Append(indent).Append(field.Name);
            WriteValue(text, value, indent + "  ");
        }
    }

    private static void WriteValue(StringBuilder text, object value, string indent)
    {
        switch (value)
        {
            case bool yes: text.AppendLine(yes ? " yes" : " no"); break;
            case string or Enum or int: text.AppendLine($" {value}"); break;
            case byte[] bytes: text.AppendLine(" " + Convert.ToBase64String(bytes)); break;
            // Must stay above the IList case, which would also match this list and treat each
            // number as a record with fields.
            case List<int> numbers: text.AppendLine(" " + string.Join(", ", numbers)); break;
            case IList records:
                text.AppendLine();
                foreach (object record in records)
                {
                    text.Append(indent).AppendLine("-");
                    WriteFields(text, record, indent + "  ");
                }
                break;
            // The caller has already deepened the indent, so the nested fields end up below their
            // field's name.
            default:
                text.AppendLine();
                WriteFields(text, value, indent);
                break;
        }
    }
}
