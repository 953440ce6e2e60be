/*
 * Names two log channels, with Default as the zero value.
 */
namespace KZ;

public enum LoggerChannel { Default, Battle }
